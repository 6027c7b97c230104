#pragma once
#include "models/character/CharacterInventoryInfo.h"
#include "ui/windows/PlainWindow.h"

// Breaks the limits of what a character wears.
class UIEquipmentLimitBreakWindow : public PlainWindow {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    enum class EquipmentTabType { Main, Sub, Current };
    void Setup(const Shared<Character>& characterInfo, EquipmentTabType showTab,
               bool isResetSelectedCostEquipmentItem);
};
