#pragma once
#include "models/character/CharacterInventoryInfo.h"
#include "ui/windows/PlainWindow.h"

// Growth spheres, for one character.
class UIZuzeRevovaTopWindow : public PlainWindow {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    void Setup(const Shared<Character>& characterInfo);
};
