#pragma once
#include "models/CharacterInventoryInfo.h"
#include "ui/framework/WindowBase.h"

// The board on which a character's anima opens checkpoints.
class UIAnimaEnhanceWindow : public WindowBase {
public:
    void Setup(const Shared<Norwend::Models::CharacterInventoryInfo>& character);
};
