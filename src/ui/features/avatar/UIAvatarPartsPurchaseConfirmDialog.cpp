/*
 * Asks the player to confirm buying one avatar part, buys it and reports the outcome. Open finds
 * the part's row in the shops and hands it to a new dialog; the shared purchase buttons then lead
 * to Buy or to closing. The shop's answer comes back in OnResponcedBuyItem, which tells the opener
 * only of a success.
 */
#include "UIAvatarPartsPurchaseConfirmDialog.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/ShopTabLineUpItemData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Shops.h"
#include "models/shop/ShopModel.h"
#include "ui/features/shop/UIPurchaseConfirmButtons.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIAvatarPartsPurchaseConfirmDialog);

using namespace Norwend::Zoz;
using Norwend::Models::ShopModel;

void UIAvatarPartsPurchaseConfirmDialog::Open(std::uint64_t itemCode, Ptr<const NorwendData::IconData> anotherIcon,
                                              const Callback<>& onPurchaseSucceeded) {
    if (const auto row = ShopTabLineUpItemTableHelper::GetByItemCode(itemCode))
        WindowManager::CreateAndOpen<UIAvatarPartsPurchaseConfirmDialog>(
            [=](UIAvatarPartsPurchaseConfirmDialog& dialog) {
                // The lambda holds copies of the row, the icon and the callback, so it still works
                // if the dialog is created after Open has returned.
                dialog.OnPurchaseSucceeded = onPurchaseSucceeded;
                dialog.SetUp(row, anotherIcon);
            });
}

void UIAvatarPartsPurchaseConfirmDialog::SetUp(Ptr<const Item> row, Ptr<const NorwendData::IconData> anotherIcon) {
    shopItem_ = row;
    UIUtility::SetLabelText(itemNameLabel, row->name.Str());
    itemIcon->Set(row->icon);
    // A part without a counterpart comes with a null icon, and its place is hidden.
    UIUtility::SetActive(anotherItemIcon, static_cast<bool>(anotherIcon));
    anotherItemIcon->Set(anotherIcon);
    purchaseConfirmButton->Setup(row->priceCode, row->priceCount);
}

void UIAvatarPartsPurchaseConfirmDialog::OnWake() {
    purchaseConfirmButton->OnSelectedBuyItem = {this, &UIAvatarPartsPurchaseConfirmDialog::Buy};
    purchaseConfirmButton->OnSelectedCancel = {this, &UIAvatarPartsPurchaseConfirmDialog::OnClickClose};
}
void UIAvatarPartsPurchaseConfirmDialog::Buy() {
    // Buys one piece by the shop's own code for the row, which is not the avatar item's code that
    // Open was given.
    ShopModel::BuyItem(GameSettingsHelper::AvatarItemShopCode(), shopItem_->shopItemCode, 1,
                       {this, &UIAvatarPartsPurchaseConfirmDialog::OnResponcedBuyItem});
}
void UIAvatarPartsPurchaseConfirmDialog::OnResponcedBuyItem(const ShopModel::Results& results) {
    // One item was ordered, so the first result is the one that counts; the list must not be
    // empty. Zero means success, anything else is turned into a text.
    const std::uint32_t result = results.front().result;
    CommonDialogManager::Open_Ok(
        result ? TextOf("DIC_AVATAR_SETUP_AVATAR_ITEM_UNLOCK_FAILED") + "\n\n" + Norwend::Models::TextOfResult(result)
               : TextOf("DIC_AVATAR_SETUP_AVATAR_ITEM_UNLOCKED"),
        {this, [this] { Close(); }});
    // Runs without waiting for the player to press OK, so the opener can refresh behind the
    // message. After a failure the dialog closes too, but nobody is told.
    if (!result)
        OnPurchaseSucceeded();
}
