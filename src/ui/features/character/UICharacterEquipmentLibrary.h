#pragma once
#include "core/NorwendBehaviour.h"
#include "masterdata/EQUIPPED_POSITION.h"
#include "models/library/CharacterLibraryModel.h"

class Grid;
class Label;
class ScrollView;
class Toggle;
class UICharacterCell;

// The equipment that was made for a character of the collection, by the hand that holds it.
class UICharacterEquipmentLibrary : public NorwendBehaviour {
public:
    using Entry = Norwend::Models::CharacterLibraryModel::Entry;
    Bound<::Grid> grid{"grid"};
    Template<UICharacterCell> cellPrefab{"cellPrefab"};
    BoundList<::Toggle> toggles{"toggles", 2};  // the main weapon, the other one; none for an empty hand
    Bound<ScrollView> scrollView{"scrollView"};

    void Initialize(std::uint64_t code);

private:
    void OnSelectMain();
    void OnSelectSub();
    void Load(NorwendData::EQUIPPED_POSITION pos);
    void OnClick(const Entry& data);
    Handler onSelectMain_{"OnSelectMain", this, &UICharacterEquipmentLibrary::OnSelectMain, Absent},
        onSelectSub_{"OnSelectSub", this, &UICharacterEquipmentLibrary::OnSelectSub, Absent};

    std::vector<Entry> equipments_;
    std::vector<Ref<UICharacterCell>> cells_;  // the last ones may be hidden
    std::uint64_t currentCode_ = 0;
};

// How a character of the collection fights where nobody steers it.
class UICharacterColosseumOperation : public Component {
public:
    Bound<Label> description{"description"};
    Bound<ScrollView> scroll{"scroll"};
    void SetDescription(const std::string& text);
};
