#pragma once
#include "engine/Callback.h"
#include "models/character/CharacterInventoryInfo.h"
#include "ui/windows/PlainWindow.h"

// Gives a character another name.
class UICharacterChangeNameWindow : public PlainWindow {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    void SetUp(const Shared<Character>& inventoryInfo, const std::string& displayName,
               const Callback<const std::string&>& onNotifyChangeName);
};
