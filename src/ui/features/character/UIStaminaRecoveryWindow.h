#pragma once
#include "models/character/CharacterInventoryInfo.h"
#include "ui/windows/PlainWindow.h"

// Gives a character its stamina back, for items or stones.
class UIStaminaRecoveryWindow : public PlainWindow {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    void Setup(const Shared<Character>& characterInfo);
};
