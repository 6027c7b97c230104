/*
 * Shows a given list of cards as cells without colliders, then puts the scroll view back to its
 * start.
 */
#include "UICardGrid.h"

#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/ScrollView.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UICardGrid);

void UICardGrid::Show(const Cards& cards) {
    cells_.Show(grid, cell, cards,
                [](UICardListCell& shown, const auto& card) { shown.SetUp(card, {}, {.isEnableCollider = false}); });
    scrollView->ResetPosition();
}
