#pragma once
#include "core/NorwendBehaviour.h"
#include "models/library/CharacterLibraryModel.h"

class Grid;
class ScrollView;
class Toggle;
class UICharacterCell;

// The equipment that is made for a character: its main weapons, or those for the other hand.
class UICharacterEquipmentLibrary : public NorwendBehaviour {
public:
    void Initialize(std::uint64_t code);  // of the character; the same one keeps what is shown

private:
    void OnSelect();
    void OnClick(const Norwend::Models::CharacterLibraryModel::Entry& equipment);

    Bound<Grid> grid{"grid"};
    Bound<ScrollView> scrollView{"scrollView"};
    Template<UICharacterCell> cellPrefab{"cellPrefab"};
    BoundList<::Toggle> toggles{"toggles", 2};  // the first one is for main weapons
    Bound<SceneObject> emptyMessage{"emptyMessage", Absent};
    Handler onSelect_{"OnSelect", this, &UICharacterEquipmentLibrary::OnSelect, Absent};

    std::uint64_t currentCode_ = 0;
    std::vector<Ref<UICharacterCell>> cells_;
};
