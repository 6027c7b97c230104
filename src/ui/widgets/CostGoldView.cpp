/*
 * Writes a cost into a label and picks its colour; neither call depends on the other.
 */
#include "CostGoldView.h"

#include "engine/AmountText.h"
#include "engine/ComponentType.h"

COMPONENT(CostGoldView);

void CostGoldView::SetCostLabelText(std::uint32_t cost) {
    label->text = AmountText(cost);
}
void CostGoldView::UpdateLabelColor(bool isLack) {
    label->color = isLack ? lackOfGoldLabelColor : defaultLabelColor;
}
