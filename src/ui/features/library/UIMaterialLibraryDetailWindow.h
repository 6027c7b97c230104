#pragma once
#include "ui/features/inventory/ItemDetailWindow.h"

class UIMaterialLibraryDetailWindow : public ItemDetailWindow {
public:
    void SetUpByStackItemId(std::uint64_t code, bool isAcquirable, bool isEnableBottomButton);
    void SetupByAnimaData(const NorwendData::INorwendItemData& item);
    void SetupByAnima2Data(const NorwendData::INorwendItemData& item);
};
