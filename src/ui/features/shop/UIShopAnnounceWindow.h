#pragma once
#include "ui/windows/PlainWindow.h"

namespace NorwendData {
struct ShopTabLineUpItemData;
}

// Advertises something that a shop offers.
class UIShopAnnounceWindow : public PlainWindow {
public:
    void Setup(const NorwendData::ShopTabLineUpItemData& data);
};
