#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "models/accessory/AccessoryInventoryInfo.h"
#include "models/accessory/AccessorySortModel.h"
#include "ui/widgets/CarouselTableController.h"

class HoldPressButton;
class Label;
class ScrollView;
class UIAccessoryCommonInfo;
class UIFilterButton;
class UIInventorySortButton;

// An accessory that can be chosen, as an icon or with all that it does. A long press tells more of it.
class UIAccessorySelectCell : public NorwendBehaviour {
public:
    using Accessory = Shared<Norwend::Models::AccessoryInventoryInfo>;
    Callback<const Accessory&> OnClickAction;
    void Setup(const Accessory& accessory);
    void SetSelectNum(int number);  // its place among those that are chosen, from 1; 0: it isn't one
    const Accessory& Item() const { return accessory_; }

private:
    void OnShown() override;
    void OnHidden() override;
    void OnLongPress();
    void OnClickCell() { OnClickAction(Accessory(accessory_)); }
    Bound<UIAccessoryCommonInfo> infoView{"infoView"};
    Bound<SceneObject> toggleFrameObject{"toggleFrameObject"};
    Bound<Label> numberLabel{"numberLabel", Absent};
    Bound<HoldPressButton> holdPressButton{"holdPressButton", Absent};
    Handler onClickCell_{"OnClickCell", this, &UIAccessorySelectCell::OnClickCell, Absent};
    Accessory accessory_;
};

// The accessories among which the player chooses one or several, with an order and the filter that all such lists
// share. Whatever he has chosen stays in the list, also where the filter hides its like.
class UIAccessoryPicker : public NorwendBehaviour {
public:
    using Accessory = UIAccessorySelectCell::Accessory;
    using Accessories = std::vector<Accessory>;
    Callback<> OnChanged;    // he has chosen something else
    Func<bool> CanTakeMore;  // asked before each further one; without it there is one, and a next one replaces it

    void Show(const Accessories& candidates);              // with none of them chosen
    void Update(const Accessories& candidates);            // the same ones, as they are now
    const Accessories& Chosen() const { return chosen_; }  // in their order

private:
    using Key = Norwend::Models::AccessorySortModel::Key;

    void OnWake() override;
    void OnShown() override;
    void OnHidden() override;
    void SetTableData();
    void ShowTableData();
    Key SortKey() const;
    int NumberOf(const Accessory& accessory) const;
    void OnRefreshCell(const Accessory& accessory, SceneObject* cell);
    void OnClickAccessory(const Accessory& accessory);
    void OnChangeSort();
    void OnChangeSortOrder();
    void OnFilterButtonClicked();

    Bound<UIInventorySortButton> sortButton{"sortButton"};
    Bound<UIFilterButton> filterButton{"filterButton"};
    Bound<ScrollView> scrollView{"scrollView"};
    Bound<CarouselTableView> tableView{"tableView"};
    Template<UIAccessorySelectCell> cellTemplate{"cellTemplate"};
    Bound<SceneObject> emptySymbol{"emptySymbol", Absent};
    Handler onChangeSort_{"OnChangeSort", this, &UIAccessoryPicker::OnChangeSort, Absent},
        onChangeSortOrder_{"OnChangeSortOrder", this, &UIAccessoryPicker::OnChangeSortOrder, Absent},
        onFilter_{"OnFilterButtonClicked", this, &UIAccessoryPicker::OnFilterButtonClicked, Absent};

    Accessories candidates_, chosen_;
    Shared<CarouselTableController<Accessory>> controller_;
};
