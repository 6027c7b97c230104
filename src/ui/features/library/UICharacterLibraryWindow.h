#pragma once
#include "engine/Event.h"
#include "models/CharacterLibraryModel.h"
#include "ui/framework/PlainWindow.h"

// The player's collection.
class UICharacterLibraryWindow : public PlainWindow {
public:
    using Model = Norwend::Models::CharacterLibraryModel;
    Bound<SceneObject> fieldAvatarUseDeckLeaderRoot{"fieldAvatarUseDeckLeaderRoot", Absent},
        fieldServantRoot{"fieldServantRoot", Absent};
    Bound<SceneObject> tabHero{"tabHero", Absent}, tabBeast{"tabBeast", Absent}, tabVIP{"tabVIP", Absent},
        tabMaterial{"tabMaterial", Absent}, tabEquipment{"tabEquipment", Absent}, tabCard{"tabCard", Absent};
    Event<const Model::Entry&> OnTapCell;

    void Setup(Model::LibraryCategory category);
};

// One character at each of its rarities.
class UICharacterRarityWindow : public PlainWindow {
public:
    Event<const NorwendData::CharacterData&> OnTapCell;
    void Setup(const Norwend::Models::CharacterLibraryModel::Entry& entry, bool showsDetails);
};

// Frames and decorations for the icon of a character.
class UICharacterFrameWindow : public PlainWindow {
public:
    Event<std::uint64_t> OnTapCell;  // the item's code
    void Setup(const std::vector<std::uint64_t>& itemCodes, const std::string& titleKey);
};
