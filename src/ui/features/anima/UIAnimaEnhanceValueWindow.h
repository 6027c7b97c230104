#pragma once
#include "engine/Callback.h"
#include "models/character/CharacterInventoryInfo.h"
#include "ui/windows/PlainWindow.h"

// What the anima have made of a character.
class UIAnimaEnhanceValueWindow : public PlainWindow {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    void Setup(const Shared<Character>& characterInfo, const Callback<>& onOpenPage, bool isIgnoreOpenButton);
};
