#pragma once
#include "ui/windows/WindowBase.h"

class Toggle;

// Something rare is about to be sold. The player may tick that he doesn't want to be asked again.
class UIConfirmSaleHighRealityItemDialog : public WindowBase {
public:
    void Setup(const Callback<>& okAction, const Callback<>& cancelAction);
    void Close() override;

private:
    void Answer(const Callback<>& action);
    void OnClickOk() { Answer(okAction_); }
    void OnClickCancel() { Answer(cancelAction_); }
    Bound<::Toggle> toggle{"toggle"};
    Handler onClickOk_{"OnClickOk", this, &UIConfirmSaleHighRealityItemDialog::OnClickOk};
    BackHandler onClickCancel_{"OnClickCancel", this, &UIConfirmSaleHighRealityItemDialog::OnClickCancel};
    Callback<> okAction_, cancelAction_;
};
