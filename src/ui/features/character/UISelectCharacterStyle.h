#pragma once
#include "engine/Callback.h"
#include "models/character/CharacterInventoryInfo.h"
#include "ui/windows/PlainWindow.h"

// Chooses among the styles of one person.
class UISelectCharacterStyle : public PlainWindow {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    void Setup(const Shared<Character>& info,
               const Callback<const Shared<Character>&>& onClose);  // null when none was chosen
};
