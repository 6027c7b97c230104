#include "PackagePurchaseCells.h"

#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/DataUtility.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/enum_item_code_token.h"
#include "ui/features/shop/ShopPurchase.h"
#include "ui/widgets/UICostView.h"
#include "ui/widgets/UICountChooser.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIPackagePurchaseItemCell);
COMPONENT(UIPackagePurchaseCurrencyCell);

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Token = Norwend::Network::mission_protocol::enum_item_code_token;

void UIPackagePurchaseItemCell::Setup(const Info& info) {
    info_ = info;
    const auto token = DataUtility::ToCodeToken(Data().itemCode);
    const std::int32_t owned = ItemInventoryModel::Get().GetPossessionCount(Data().itemCode);
    ShopPurchase::ShowIcon(*itemDataIcon, Data());
    itemNameLabel->text = Data().name.Str();
    itemDescriptionLabel->text = Data().description.Str();
    UIUtility::SetActive(itemCountRoot, token != Token::packitem);
    itemCountLabel->text =
        (owned > 0 ? AmountText(owned) : TextOf("DIC_INVENTORY_CELL_EMPTY")) + ShopPurchase::ContentsOf(Data());
    costIcon->Set(ItemTableHelper::GetItemData(Data().priceCode).Icon);
    costLabel->text = AmountText(Data().priceCount);
    UIUtility::SetActive(detailButton, token == Token::packitem || token == Token::norwend_parts);
    UIUtility::SetActive(outfitButton, token == Token::costume);
    limit_ = ShopPurchase::IsSingle(Data().itemCode) ? 1 : info->CountLeft().value_or(defaultPurchaseLimit);
    countChooser->OnChange = {this, [this](int) { OnCurrentCountChanged(); }};
    countChooser->Setup(0, static_cast<int>(limit_), 1);
    SetSliderActive(true);
}

std::uint32_t UIPackagePurchaseItemCell::Count() const {
    return static_cast<std::uint32_t>(countChooser->Count());
}
void UIPackagePurchaseItemCell::SetSliderActive(bool active) {
    if (active != std::exchange(isSliderActive_, active))
        countChooser->SetCount(active ? 1 : 0);
    UIUtility::SetActive(countRoot, active);
    UIUtility::SetActive(waitingLabel, !active);
    totalLabel->text = ShopPurchase::TotalOf(Data(), Count());
}

void UIPackagePurchaseItemCell::OnClickDetailButton() {
    ShopModel::OpenDetailWindow(info_->Data, true);
}
void UIPackagePurchaseItemCell::OnClickOutfitButton() {
    if (const auto window = WindowManager::GetWindow(WindowIndex::PurchaseItemListWindow))
        ShopModel::OpenCharacterOutfitView(Data(), *window);
}

void UIPackagePurchaseCurrencyCell::Setup(std::uint64_t itemCode, std::uint64_t cost) {
    const auto currency = ItemTableHelper::GetItemData(itemCode);
    const bool isPaid = DataUtility::IsPaymentStone(itemCode);
    nameLabel->text = currency.Name.Str();
    costView->SetCostIcon(currency.Icon, isPaid);
    costView->SetPossessionIcon(currency.Icon, isPaid);
    costView->SetPossessionNum(ItemInventoryModel::Get().GetPossessionCount(itemCode));
    costView->SetCostNum(static_cast<std::int64_t>(cost));
}
