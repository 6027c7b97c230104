/*
 * Warns that stamina is short and lets the player start anyway or buy a recovery. Starting runs
 * the callback given to Setup; recovery passes on to a purchase dialog and closes this window.
 */
#include "UIColosseumStaminaShortageWindow.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/TextOf.h"
#include "models/colosseum/ColosseumMenuModel.h"
#include "protocol/enum_colosseum_type.h"
#include "ui/features/shop/CheckStones.h"
#include "ui/windows/CommonPurchaseDialog.h"
#include "ui/windows/WindowManager.h"

using Norwend::Models::ColosseumMenuModel;
using Type = Norwend::Network::mission_protocol::enum_colosseum_type;

COMPONENT(UIColosseumStaminaShortageWindow);

void UIColosseumStaminaShortageWindow::Setup(std::uint32_t type, const Callback<>& start) {
    type_ = type;
    start_ = start;
    // Only these two types offer recovery; for the others the button is hidden.
    recoveryButtonObject->SetActive(type == Type::colosseum || type == Type::colosseum_event);
    descriptionLabel->text = Norwend::Zoz::TextOf("DIC_COLOSSEUMMENU_STAMINA_SHORTAGE");
}
void UIColosseumStaminaShortageWindow::OnClickYes() {
    Close();
    start_();
}
// This way doesn't call start_, so after a purchase the battle has to be started again by the
// player.
void UIColosseumStaminaShortageWindow::OnClickRecovery() {
    const std::uint32_t price = ColosseumMenuModel::RecoveryPrice(type_);
    // Price and type are copied because this window is closed before the player confirms. The
    // check uses the same price that the dialog shows.
    const auto buy = [price, type = type_] {
        if (CheckStones(price))
            ColosseumMenuModel::Get().RequestRecoveryColosseumStamina(type);
    };
    const auto setUp = [price, buy](CommonPurchaseDialog& dialog) {
        dialog.CommmonStoneSetUp(price, Norwend::Zoz::LayerUtility::GuiFront, {&dialog, buy});
    };
    WindowManager::CreateAndOpen<CommonPurchaseDialog>(setUp);
    Close();
}
