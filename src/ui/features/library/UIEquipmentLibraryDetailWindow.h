#pragma once
#include "ui/features/inventory/ItemDetailWindow.h"

class UIEquipmentLibraryDetailWindow : public ItemDetailWindow {
public:
    void SetUp(Ptr<const NorwendData::ItemData> item, bool isFromWindowClose);
};
