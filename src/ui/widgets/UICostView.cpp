/*
 * Shows an owned amount beside a cost and colours the cost by comparing them. Both number setters
 * recolour, so they can be called in either order.
 */
#include "UICostView.h"

#include "UIUtility.h"
#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"

COMPONENT(UICostView);

void UICostView::SetPossessionIcon(Ptr<const NorwendData::IconData> icon, bool isPaymentOnly) {
    possessionIcon->Set(icon);
    UIUtility::SetActive(possessionIconPaymentRoot, isPaymentOnly);
}
void UICostView::SetCostIcon(Ptr<const NorwendData::IconData> icon, bool isPaymentOnly) {
    costIcon->Set(icon);
    UIUtility::SetActive(costIconPaymentRoot, isPaymentOnly);
}
void UICostView::SetPossessionNum(std::int64_t number) {
    possessionNum_ = number;
    possessionLabel->text = AmountText(number);
    UpdateCostColor();
}
void UICostView::SetCostNum(std::int64_t number) {
    costNum_ = number;
    costLabel->text = AmountText(number);
    UpdateCostColor();
}
void UICostView::UpdateCostColor() {
    // Owning exactly the cost is enough: a cost of 100 against 100 keeps the default colour, 101
    // against 100 takes the lack colour.
    costLabel->color = costNum_ > possessionNum_ ? lackLabelColor : defaultLabelColor;
}
