#pragma once
#include "ui/features/inventory/ItemDetailWindow.h"

class UIEquipmentSkillDetailWindow : public ItemDetailWindow {
public:
    void SetUp(std::uint64_t itemCode);
};
