#pragma once
#include "UICardListCell.h"

class Grid;
class ScrollView;

// Some cards, all at once: those that are to be sold or used up.
class UICardGrid : public NorwendBehaviour {
public:
    using Cards = Norwend::Models::CardSorting::Cards;
    Bound<::Grid> grid{"grid"};
    Bound<ScrollView> scrollView{"scrollView"};
    Template<UICardListCell> cell{"cell"};

    void Show(const Cards& cards);

private:
    std::vector<Ref<UICardListCell>> cells_;  // the last ones may be hidden
};
