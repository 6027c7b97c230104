/*
 * Writes a cost into its label and shows the label's parent only for costs above zero.
 */
#include "ShowCost.h"

#include "UIUtility.h"
#include "engine/AmountText.h"
#include "engine/Label.h"

void ShowCost(Label& label, std::uint64_t cost) {
    label.text = AmountText(cost);
    UIUtility::SetActive(label.GetObject().GetParent(), cost > 0);
}
