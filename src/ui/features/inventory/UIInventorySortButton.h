#pragma once
#include <string>
#include <vector>

#include "core/NorwendBehaviour.h"
#include "models/inventory/InventorySortKey.h"

class PopupList;
class Widget;

// By what a list of things is sorted, and which way. The window says what it offers, calls the two functions from its
// own handlers, and then sorts by the SortKey (content/UI/Kit/SortButton.prefab):
//
//     sortButton->Initialize({SortKey::Default, SortKey::Level, SortKey::Rarity});
//     void OnChangeSort() { sortButton->OnChange(); ShowList(); }
//     void OnChangeSortOrder() { sortButton->OnChangeSortOrder(); ShowList(); }
class UIInventorySortButton : public NorwendBehaviour {
public:
    using InventorySortKey = Norwend::Models::InventorySortKey;
    Bound<PopupList> sortTypePopupList{"sortTypePopupList"};
    Bound<Widget> ascSortButtonWidget{"ascSortButtonWidget"}, descSortButtonWidget{"descSortButtonWidget"};

    void Initialize(const std::vector<InventorySortKey>& keys);  // those that have a name and a way down
    void Offer(const std::vector<InventorySortKey>& keys);       // keeps the chosen one, unless it is gone
    InventorySortKey SortKey() const { return sortKey; }
    void SetSortKey(InventorySortKey key);  // in the current direction; one that isn't offered changes nothing
    bool IsDesc() const { return isDesc; }
    void SetIsDesc(bool desc);
    bool IsSorting() const { return sortKey != InventorySortKey::None && sortKey != InventorySortKey::Default; }
    std::vector<std::string> GetLabels() const;

    void OnChange();           // of the list of keys
    void OnChangeSortOrder();  // the button beside it

private:
    struct OfferedKey {
        InventorySortKey asc, desc;
        std::string label;
    };
    void SetSortOrderWidget(bool desc);

    std::vector<OfferedKey> offers_;
    InventorySortKey sortKey = InventorySortKey::None;
    bool isDesc = false;
};
