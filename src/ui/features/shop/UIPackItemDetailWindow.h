#pragma once
#include "ui/framework/PlainWindow.h"

// What a pack holds.
class UIPackItemDetailWindow : public PlainWindow {
public:
    void SetUp(std::uint64_t itemCode);
};
