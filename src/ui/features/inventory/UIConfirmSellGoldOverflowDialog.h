/*
 * Declares a dialog that takes two answers in Setup and hands over at most one of them, OK being
 * tied to the checkbox and cancel not.
 */
#pragma once
#include "ui/windows/WindowBase.h"

class Button;
class Label;
class Toggle;

// A sale brings more gold than the player can hold. He has to tick that he has read it.
class UIConfirmSellGoldOverflowDialog : public WindowBase {
public:
    Bound<Toggle> checkBoxToggle{"checkBoxToggle"};
    Bound<Button> okButton{"okButton"};
    Bound<Label> goldLimitCountLabel{"goldLimitCountLabel"}, goldOverflowCountLabel{"goldOverflowCountLabel"};

    // Has to come before the player can answer, as it supplies both callbacks. The counts are only
    // displayed, nothing is calculated from them.
    void Setup(const Callback<>& okAction, const Callback<>& cancelAction, std::uint32_t goldLimitCount,
               std::uint32_t goldOverflowCount);

private:
    void OnClickOk();
    void OnClickCancel() { Answer(cancelAction_); }
    void Answer(const Callback<>& action);
    void OnChangeConfirmToggleValue();
    Handler onClickOk_{"OnClickOk", this, &UIConfirmSellGoldOverflowDialog::OnClickOk, Absent};
    BackHandler onClickCancel_{"OnClickCancel", this, &UIConfirmSellGoldOverflowDialog::OnClickCancel};
    Handler onChangeToggle_{"OnChangeConfirmToggleValue", this,
                            &UIConfirmSellGoldOverflowDialog::OnChangeConfirmToggleValue, Absent};
    // Filled by Setup and emptied by Answer, so they are good for one answer.
    Callback<> okAction_, cancelAction_;
};
