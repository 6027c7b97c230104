#pragma once
#include "models/character/CharacterInventoryInfo.h"
#include "ui/windows/PlainWindow.h"

// The board on which a character's anima opens checkpoints.
class UIAnimaEnhanceWindow : public PlainWindow {
public:
    void Setup(const Shared<Norwend::Models::CharacterInventoryInfo>& character);
};
