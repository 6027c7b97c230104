#include "UICardGrid.h"

#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/ScrollView.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UICardGrid);

void UICardGrid::Show(const Cards& cards) {
    while (cells_.size() < cards.size())
        cells_.emplace_back(*UIUtility::Instantiate(grid, cell));
    for (std::size_t i = 0; i < cells_.size(); ++i) {
        UIUtility::SetActive(cells_[i], i < cards.size());
        if (i < cards.size())
            cells_[i]->SetUp(cards[i], {}, {.isEnableCollider = false});
    }
    grid->Reposition();
    scrollView->ResetPosition();
}
