#pragma once
#include "engine/Callback.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/features/character/UICharacterCells.h"
#include "ui/widgets/TableRows.h"

class CharacterSortButton;
class ScrollView;
class UIFilterButton;
class WindowBase;

// Shows whether it is chosen, and as the how manieth.
class UICharacterCellLargeMulti : public UICharacterCellLarge {
public:
    Bound<SceneObject> selectedFrame{"selectedFrame"};
    void SetSelectNumber(std::size_t number);  // 0: it isn't
};

// A list of characters of whom the player chooses several. What is chosen belongs to the characters, not to the cells:
// it outlives every order and filter.
class UICharacterMultiSelectList : public NorwendBehaviour {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    using Characters = std::vector<Shared<Character>>;
    using InventorySortType = Norwend::Models::InventorySortType;

    struct Offer {
        Characters characters{};
        std::optional<std::size_t> selectableNum{};  // none: any number
        InventorySortType sortType = InventorySortType::Default;
        Characters forceSelectList{};  // chosen from the start, and first in the list
        bool isOnlyFree = false;       // nobody who is needed somewhere can be chosen
    };
    void Setup(Offer offer);
    Callback<const Characters&> onTapCallBack;  // with all who are chosen, after each change
    Callback<std::size_t> onListed;             // so many pass the filter
    const Characters& GetSelectedInfoList() const { return selectedCharaInfoList; }
    void ShowFilter();  // on its button

protected:
    // Another kind of cell is a class of its own.
    virtual void SetUpCell(UICharacterCellLarge& cell, const Shared<Character>& character);
    virtual void ShowNumber(UICharacterCellLarge& cell, std::size_t number);  // 0: it isn't chosen
    virtual bool IsDisabled(const Character& character) const;
    void OnTapCell(UICharacterCellBase& cell);
    Bound<ScrollView> scrollView{"scrollView"};

private:
    void ResetTable(bool reposition);
    std::size_t NumberOf(const Character& character) const;  // from 1 on; 0: not chosen
    void OnClickOpenFilterWindow();
    void OnFilterClosed(WindowBase& window);
    void OnSortButtonChange();
    void OnChangeSortOrder();

    Template<UICharacterCellLarge> cellTemplate{"cellTemplate"};
    Bound<CarouselTableView> carouselTableView{"carouselTableView"};
    Bound<UIFilterButton> filterButton{"filterButton"};
    Bound<CharacterSortButton> sortButton{"sortButton"};
    Handler onFilter_{"OnClickOpenFilterWindow", this, &UICharacterMultiSelectList::OnClickOpenFilterWindow, Absent};
    Handler onSort_{"OnSortButtonChange", this, &UICharacterMultiSelectList::OnSortButtonChange, Absent};
    Handler onOrder_{"OnChangeSortOrder", this, &UICharacterMultiSelectList::OnChangeSortOrder, Absent};

    TableRows<Shared<Character>, UICharacterCellLarge> rows_;
    Offer offer_;
    Characters selectedCharaInfoList;  // in the order in which they were chosen
};
