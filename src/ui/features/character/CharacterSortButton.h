#pragma once
#include "core/NorwendBehaviour.h"
#include "models/inventory/InventorySortKey.h"

class PopupList;

// Chooses the order of a list of characters. All lists share the choice, which outlives the game. Their owners call
// OnChange and OnChangeSortOrder, and sort anew where `SortKey` has changed.
class CharacterSortButton : public NorwendBehaviour {
public:
    using InventorySortKey = Norwend::Models::InventorySortKey;
    using InventorySortType = Norwend::Models::InventorySortType;
    Bound<PopupList> sortTypePopupList{"sortTypePopupList"};
    Bound<SceneObject> ascButton{"ascButton"}, descButton{"descButton"};

    void Initialize();
    void OnChange();           // the player has chosen a key
    void OnChangeSortOrder();  // the other way round

    // With the direction. Who is recommended depends on what the list is for: who leaves or trains is weak.
    InventorySortKey SortKey(InventorySortType purpose) const;
    void SetSortKey(InventorySortKey value);
    bool IsDesc() const { return isDesc_; }
    void SetIsDesc(bool value);
    void SetHideSortKeys(std::vector<InventorySortKey> keys) {
        hidden_ = std::move(keys);
    }  // from the next Initialize on
    void ClearHideKeys() { hidden_.clear(); }
    void SetupObjectState(bool state);  // seen, or not

private:
    struct Row {
        const char* label;
        InventorySortKey ascending, descending;
        bool isOnlyInEnigma = false;
    };
    static const Row kRows[];
    static const Row& RowOf(const std::vector<const Row*>& rows, InventorySortKey key);
    void ShowDirection();

    std::vector<const Row*> rows_;  // that are offered
    std::vector<InventorySortKey> hidden_;
    InventorySortKey sortKey_ = InventorySortKey::Default;
    bool isDesc_ = true;
};
