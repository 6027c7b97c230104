#pragma once
#include "core/NorwendBehaviour.h"
#include "models/card/CardSorting.h"

class Label;
class PopupList;

// How the list of cards is sorted: chosen out of a list, and turned round by a button. The device remembers both.
class CardSortButton : public NorwendBehaviour {
public:
    using CardSortKey = Norwend::Models::CardSortKey;
    static constexpr const char* CARD_SORT_KEY_ID_KEY = "CardSortKeyId";
    static constexpr const char* CARD_SORT_KEY_ORDER_DESC = "CardSortOrderDesc";

    Bound<Label> sortTypeLabel{"sortTypeLabel"};
    Bound<PopupList> sortTypePopupList{"sortTypePopupList"};
    Bound<SceneObject> ascButton{"ascButton"}, descButton{"descButton"};  // one of them is seen

    void Initialize();
    CardSortKey SortKey() const { return sortKey_; }
    void SetSortKey(CardSortKey key);
    bool IsDesc() const { return isDesc_; }
    void SetIsDesc(bool isDesc);
    void OnChange();  // the player has chosen another way
    void OnChangeSortOrder();

private:
    CardSortKey sortKey_ = CardSortKey::Default;
    bool isDesc_ = true;
};
