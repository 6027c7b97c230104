#include "UIStoneDetailWindow.h"

#include "devtools/debugmenu/FeatureGallery.h"
#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/QuorveBuffData.h"
#include "masterdata/Rows.h"
#include "masterdata/TextOf.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/shop/ShopModel.h"
#include "protocol/enum_item_code_token.h"
#include "ui/widgets/UIIcon.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;
using Norwend::Models::ItemInventoryModel;
using Token = Norwend::Network::mission_protocol::enum_item_code_token;

COMPONENT(UIQuorveBuffCell);
COMPONENT(UIStoneDetailWindow);

void UIQuorveBuffCell::Setup(const NorwendData::QuorveBuffData& data) {
    stoneCountLabel->text = AmountText(data.stone);
    descriptionLabel->text = data.description.Str();
    buffIcon->Set(data.activeIcon);
}

void UIStoneDetailWindow::OpenFor(std::int32_t token, bool requestUpdatePurchase) {
    WindowManager::CreateAndOpen<UIStoneDetailWindow>([token](UIStoneDetailWindow& window) { window.Setup(token); });
    if (requestUpdatePurchase)
        Norwend::Models::ShopModel::RequestPurchasePoint();
}
void UIStoneDetailWindow::OpenWithBuffs() {
    WindowManager::CreateAndOpen<UIStoneDetailWindow>([](UIStoneDetailWindow& window) {
        window.Setup(Token::stone);
        window.ShowBuffs();
    });
}
void UIStoneDetailWindow::OnShown() {
    WindowBase::OnShown();
    Follow(ItemInventoryModel::Get().OnInventoryUpdated, &UIStoneDetailWindow::OnInventoryUpdated);
}
void UIStoneDetailWindow::Setup(std::int32_t token) {
    const bool isGold = token == Token::gold;
    token_ = token;
    titleLabel->text = TextOf(isGold ? "DIC_OTHERS_MENU_BUTTON_GOLD_DETAIL" : "DIC_OTHERS_MENU_BUTTON_STONE_DETAIL");
    discriptionLabel->text =
        FormatText(TextOf("DIC_STONE_DETAIL_DESCRIPTION"), TextOf(isGold ? "DIC_CMN_GOLD" : "DIC_CMN_STONE"));
    freeLabel->text = TextOf(isGold ? "DIC_GOLD_DETAIL_FREE" : "DIC_STONE_DETAIL_FREE");
    // Not every world sells both.
    UIUtility::SetActive(paymentRow, Tables().StackedItemTable.Contains(DataUtility::TokenToCode(token) + 1));
    UpdateItemCount();
    UIUtility::SetActive(buffTable, false);
}
void UIStoneDetailWindow::ShowBuffs() {
    UIUtility::SetActive(buffTable, true);
    buffs_.Show(buffTable, cellTemplate, AllRows(Tables().QuorveBuffTable),
                [](UIQuorveBuffCell& cell, const auto& buff) { cell.Setup(*buff); });
}
void UIStoneDetailWindow::UpdateItemCount() {
    const auto& inventory = ItemInventoryModel::Get();
    const bool isGold = token_ == Token::gold;
    const std::uint32_t paid = isGold ? inventory.GetPaymentGoldCount() : inventory.GetPaymentStoneCount();
    const std::uint32_t all = isGold ? inventory.GetGoldCount() : inventory.GetStoneCount();
    const std::string format = TextOf("DIC_CMN_NUMBER_FORMAT1");
    freeCountLabel->text = FormatText(format, all - paid);
    paymentCountLabel->text = FormatText(format, paid);
}

static const FeatureGallery::Row kBuffs{"What stones bring", &UIStoneDetailWindow::OpenWithBuffs};
