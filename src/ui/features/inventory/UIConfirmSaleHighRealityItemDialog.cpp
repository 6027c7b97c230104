/*
 * Asks before a sale and remembers whether to ask again, stored the other way round: a ticked
 * toggle saves false, whichever way the window closes.
 */
#include "UIConfirmSaleHighRealityItemDialog.h"

#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "engine/Toggle.h"

using Norwend::Zoz::Config;

COMPONENT(UIConfirmSaleHighRealityItemDialog);

void UIConfirmSaleHighRealityItemDialog::Setup(const Callback<>& okAction, const Callback<>& cancelAction) {
    toggle->Set(!Config::GetGameConfig().IsConfirmSaleHighRealityItem.value(), false);
    okAction_ = okAction;
    cancelAction_ = cancelAction;
}
void UIConfirmSaleHighRealityItemDialog::Answer(const Callback<>& action) {
    // The parameter refers to one of the two members emptied next, so it is copied first.
    const Callback<> once = action;
    okAction_ = cancelAction_ = {};  // a second tap comes too late
    Close();
    once();
}
void UIConfirmSaleHighRealityItemDialog::Close() {
    Config::GetGameConfig().IsConfirmSaleHighRealityItem.SetValue(!toggle->IsOn());
    WindowBase::Close();
}
