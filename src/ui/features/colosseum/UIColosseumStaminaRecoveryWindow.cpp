/*
 * Offers to restore colosseum stamina for stones. Setup shows the price beside what the player
 * owns and keeps the type; OnClickYes checks the stones and sends the request for that type.
 */
#include "UIColosseumStaminaRecoveryWindow.h"

#include "devtools/debugmenu/FeatureGallery.h"
#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "models/colosseum/ColosseumMenuModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/features/shop/CheckStones.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;

COMPONENT(UIColosseumStaminaRecoveryWindow);

void UIColosseumStaminaRecoveryWindow::Setup(std::uint32_t type) {
    type_ = type;
    const std::uint32_t owned = ItemInventoryModel::Get().GetStoneCount();
    const std::uint32_t price = ColosseumMenuModel::RecoveryPrice(type);
    if (const auto stone = ItemInventoryModel::GetStoneData())
        stoneIcon->Setup(*stone);
    stackStoneCountLabel->text = AmountText(owned);
    needStoneCountLabel->text = AmountText(price);
    // Owning exactly the price is enough: with 5 stones and a price of 5 the normal colour stays.
    needStoneCountLabel->color = owned < price ? shortageColor : enoughColor;
}
void UIColosseumStaminaRecoveryWindow::OnClickYes() {
    // The price is worked out again at the click instead of being kept from Setup. Without enough
    // stones no request is sent, but the window closes all the same.
    if (CheckStones(ColosseumMenuModel::RecoveryPrice(type_)))
        ColosseumMenuModel::Get().RequestRecoveryColosseumStamina(type_);
    Close();
}

static const FeatureGallery::Row kRest{
    "Rest for the colosseum", [] {
        using Window = UIColosseumStaminaRecoveryWindow;
        WindowManager::CreateAndOpen<Window>([](Window& window) { window.Setup(1); });
    }};
