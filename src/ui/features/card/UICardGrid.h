#pragma once
#include "UICardListCell.h"
#include "ui/widgets/CellList.h"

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
    CellList<UICardListCell> cells_;
};
