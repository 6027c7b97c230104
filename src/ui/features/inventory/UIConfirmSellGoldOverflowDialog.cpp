/*
 * Shows the limit and the overflow, and accepts OK only while the box is ticked. Setup clears the
 * tick, so an earlier consent doesn't count for the next sale.
 */
#include "UIConfirmSellGoldOverflowDialog.h"

#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Toggle.h"
#include "ui/widgets/UIButtonExtentions.h"

COMPONENT(UIConfirmSellGoldOverflowDialog);

void UIConfirmSellGoldOverflowDialog::Setup(const Callback<>& okAction, const Callback<>& cancelAction,
                                            std::uint32_t goldLimitCount, std::uint32_t goldOverflowCount) {
    okAction_ = okAction;
    cancelAction_ = cancelAction;
    goldLimitCountLabel->text = AmountText(goldLimitCount);
    goldOverflowCountLabel->text = AmountText(goldOverflowCount);
    checkBoxToggle->Set(false, false);
    // Called by hand so that the button matches the cleared box from the start.
    OnChangeConfirmToggleValue();
}

void UIConfirmSellGoldOverflowDialog::OnChangeConfirmToggleValue() {
    UIButtonExtentions::EnabledButton(*okButton, checkBoxToggle->IsOn());
}

void UIConfirmSellGoldOverflowDialog::OnClickOk() {
    if (checkBoxToggle->IsOn())
        Answer(okAction_);
}

void UIConfirmSellGoldOverflowDialog::Answer(const Callback<>& action) {
    // The parameter refers to a member that the next line empties; without the copy the answer
    // would be lost.
    const Callback<> once = action;
    okAction_ = cancelAction_ = {};  // a second tap comes too late
    once();
    Close();
}
