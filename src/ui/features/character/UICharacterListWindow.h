#pragma once
#include "models/character/CharacterInventoryInfo.h"
#include "ui/windows/PlainWindow.h"

// Lets the player choose one of his characters for something.
class UICharacterListWindow : public PlainWindow {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    // `facilityType`: the effect of the facility that it is for. Whom `isDisabled` names can't be chosen, and bears the
    // text.
    void Setup(const Callback<const Shared<Character>&>& onSelected, const std::string& title,
               std::uint32_t facilityType, const Func<bool, const Character&>& isDisabled,
               const std::string& disabledText);
};
