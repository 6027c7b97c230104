#pragma once
#include "engine/Callback.h"
#include "models/character/CharacterInventoryInfo.h"
#include "models/library/CharacterLibraryModel.h"
#include "ui/windows/PlainWindow.h"

// Chooses among the styles of one person.
class UISelectCharacterStyle : public PlainWindow {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    using Entry = Norwend::Models::CharacterLibraryModel::Entry;
    void Setup(const Shared<Character>& info,
               const Callback<const Shared<Character>&>& onClose);  // null when none was chosen
    void SetupLibraryMode(std::uint64_t originalBaseCode, const Callback<const Entry&>& onClose);  // the same
};
