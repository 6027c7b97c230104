#pragma once
#include "core/NorwendBehaviour.h"
#include "models/inventory/InventorySortKey.h"
#include "models/synthesis/SynthesisModel.h"
#include "ui/widgets/CarouselTableController.h"

class Button;
class Label;
class ScrollView;
class UIFilterButton;
class UIInventorySortButton;
class UIItemDataIcon;

// Somebody, or something, that the player can choose in a list.
class UIEquipmentSynthesisSelectResultCharacterCell : public NorwendBehaviour {
public:
    using Item = NorwendData::INorwendItemData;
    Callback<const Item&> OnClickCellEvent;
    void Setup(const Item& item);
    void ShowChosen(const Item& chosen);  // whether it is this one

private:
    void OnClickCell() { OnClickCellEvent(Item(item_)); }
    Bound<UIItemDataIcon> icon{"icon"};
    Bound<SceneObject> selectFrame{"selectFrame"};
    Handler onClick_{"OnClickCell", this, &UIEquipmentSynthesisSelectResultCharacterCell::OnClickCell, Absent};
    Item item_;
};

// For whom a synthesis makes something, or what: with an order and, for characters, the filter that all syntheses
// share. The first one is chosen as soon as the list is there.
class SynthesisChoiceList : public NorwendBehaviour {
public:
    using Item = NorwendData::INorwendItemData;
    using Items = std::vector<Item>;
    using Keys = std::vector<Norwend::Models::InventorySortKey>;
    using Characters = std::vector<Ptr<const NorwendData::CharacterData>>;

    Callback<const Item&> OnChosen;  // empty: there is none
    void ShowItems(const Items& items);
    void ShowCharacters(const Characters& characters, const Keys& keys);

private:
    using Filter = Norwend::Models::SynthesisModel::SynthesisFilter;

    void OnHidden() override;
    static bool Passes(const Filter& filter, const NorwendData::CharacterData& character);
    Items Passing(const Filter& filter) const;
    void Show();
    void Choose(const Item& item);
    void OnRefreshCell(const Item& item, SceneObject* cell);
    void OnChangeSort();
    void OnChangeSortOrder();
    void OnClickFilter();

    Bound<UIInventorySortButton> sortButton{"sortButton"};
    Bound<UIFilterButton> filterButton{"filterButton"};
    Bound<ScrollView> scrollView{"scrollView"};
    Bound<CarouselTableView> tableView{"tableView"};
    Template<UIEquipmentSynthesisSelectResultCharacterCell> cellTemplate{"cellTemplate"};
    Bound<SceneObject> emptySymbol{"emptySymbol"};
    using Me = SynthesisChoiceList;
    Handler onChangeSort_{"OnChangeSort", this, &Me::OnChangeSort, Absent},
        onChangeSortOrder_{"OnChangeSortOrder", this, &Me::OnChangeSortOrder, Absent},
        onClickFilter_{"OnClickFilter", this, &Me::OnClickFilter, Absent};

    Items items_;
    Keys keys_;
    Item chosen_;
    Shared<CarouselTableController<Item>> controller_;
};

// What a synthesis would make, with the button that wishes for it.
class SynthesisProduct : public NorwendBehaviour {
public:
    using Item = NorwendData::INorwendItemData;
    Callback<const Item&> OnWished;
    void Setup(const Item& item, bool isPossible = true);

private:
    void OnClickSelect() { OnWished(Item(item_)); }
    Bound<UIItemDataIcon> icon{"icon"};
    Bound<Label> nameLabel{"nameLabel"};
    Bound<Button> selectButton{"selectButton"};
    Handler onClickSelect_{"OnClickSelect", this, &SynthesisProduct::OnClickSelect, Absent};
    Item item_;
};
