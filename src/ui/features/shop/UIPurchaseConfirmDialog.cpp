/*
 * Shows one offer and takes it to one of two ways of paying. Without an Android product id the
 * count chooser drives the confirm buttons through OnCount, and Confirm hands the count to
 * confirmCallback. With a product id the store is asked whether it sells the product, and OnBought
 * ends the dialog once the purchase is reported. SetUp has to come first, since most methods read
 * shopData_ without a check.
 */
#include "UIPurchaseConfirmDialog.h"

#include "app/ZodoPurchaseListener.h"
#include "core/constants/SEID.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "field/ways/AutopilotManager.h"
#include "masterdata/DataUtility.h"
#include "masterdata/ItemCountData.h"
#include "masterdata/ShopTabLineUpItemData.h"
#include "masterdata/SubscriptionData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Rewards.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/shop/ShopModel.h"
#include "protocol/enum_item_code_token.h"
#include "ui/features/inventory/UISimpleGetItemWindow.h"
#include "ui/features/shop/ShopPurchase.h"
#include "ui/features/shop/UIPurchaseConfirmButtons.h"
#include "ui/features/shop/UIPurchaseWindow.h"
#include "ui/features/shop/UIShopWindow.h"
#include "ui/widgets/UICountChooser.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIPurchaseConfirmDialog);

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Token = Norwend::Network::mission_protocol::enum_item_code_token;

// ---- What is shown

void UIPurchaseConfirmDialog::SetUp(Ptr<const Item> shopData, std::uint32_t buyCount, const std::string& why) {
    shopData_ = shopData;
    const auto left = ShopTabLineUpItemInfo{shopData, buyCount}.CountLeft();
    // What is single stays at 1 even when more are left. An offer without a limit gets
    // limitlessCount as its upper end.
    ShowOffer(*shopData, ShopPurchase::IsSingle(shopData->itemCode) ? 1 : left.value_or(limitlessCount));
    // Has to follow ShowOffer, which hides this label for the offers that come without a reason.
    UIUtility::SetActive(whyLabel, !why.empty());
    UIUtility::SetLabelText(whyLabel, why);
}
void UIPurchaseConfirmDialog::SetUp(const NorwendData::SubscriptionData& subscription) {
    shopData_ = &*subscription.shopItem;
    ShowOffer(*shopData_, 1);
}

void UIPurchaseConfirmDialog::ShowOffer(const Item& item, std::uint32_t maxCount) {
    const auto token = DataUtility::ToCodeToken(item.itemCode);
    const bool isForMoney = !item.productIdAndroid.IsEmpty();
    Show(ItemTableHelper::GetItemData(item.itemCode), ShopPurchase::CountOwned(item.itemCode));
    UIUtility::SetActive(possessionLabel, ItemInventoryModel::CanViewPossessionCount(item.itemCode));
    possessionLabel->text = possessionLabel->text.Get() + ShopPurchase::ContentsOf(item);
    UIUtility::SetActive(whyLabel, false);
    title->text = item.name.Str();
    descriptionLabel->text = item.description.Str();
    ShopPurchase::ShowIcon(*itemIcon, item);
    UIUtility::SetActive(objProductBtns, isForMoney);
    UIUtility::SetActive(purchaseConfirmButtons, !isForMoney);
    // A purchase for money passes only the product id and no count, and with a maximum of 1 there
    // is nothing to choose.
    UIUtility::SetActive(objItemCount, !isForMoney && maxCount != 1);
    UIUtility::SetActive(packItemDetailButton,
                         token == Token::packitem || token == Token::norwend_parts || token == Token::norwend_cover);
    UIUtility::SetActive(costumeDressRoomButton, token == Token::costume);
    labelPrice->text = ShopPurchase::PriceInMoney(item);
    // The button starts enabled and is turned off only by an answer that the product isn't sold.
    // Without a store, or until it answers, it stays usable.
    ShowWhetherSold(true);
    if (isForMoney)
        AskWhetherSold();
    // The maximum and the price must be in place before the chooser is set up, because OnCount
    // reaches MostCount, which reads both.
    maxCount_ = maxCount;
    purchaseConfirmButtons->Setup(item.priceCode, item.priceCount);
    purchaseConfirmButtons->OnSelectedBuyItem = {this, &UIPurchaseConfirmDialog::Confirm};
    purchaseConfirmButtons->OnSelectedCancel = {this, [this] { Close(); }};
    countChooser->OnChange = {this, &UIPurchaseConfirmDialog::OnCount};
    countChooser->Setup(0, static_cast<int>(maxCount), 1);
    ShowCount();
}

// The answer may come when the player is at something else.
void UIPurchaseConfirmDialog::AskWhetherSold() {
    // Copied, because shopData_ may point to another offer when the answer comes. The comparison
    // then drops an answer that belongs to the earlier one.
    const std::string product = shopData_->productIdAndroid.Str();
    const auto onAnswer = [this, product](const ZodoPurchaseListener::Products& sold) {
        if (shopData_->productIdAndroid.Str() == product)
            ShowWhetherSold(Contains(sold, product));
    };
    if (const auto store = ZodoPurchaseListener::Instance())
        store->AskWhatIsSold({product}, {this, onAnswer});
}

void UIPurchaseConfirmDialog::ShowWhetherSold(bool isSold) {
    UIUtility::EnableButton(productButton, isSold);
    UIUtility::SetLabelText(
        storeNoteLabel, TextOf(isSold ? "DIC_SHOP_BUY_ITEM_REAL_MONEY_NOTE" : "DIC_SHOP_BUY_ITEM_REAL_MONEY_NOT_SOLD"));
}

void UIPurchaseConfirmDialog::OnCount(int count) {
    const std::string total = ShopPurchase::TotalOf(*shopData_, static_cast<std::uint32_t>(count));
    UIUtility::SetActive(totalLabel, !total.empty());
    totalLabel->text = total;
    // This reads the player's stock anew, so it must run before MostCount below, which depends on
    // that stock.
    purchaseConfirmButtons->UpdateItemTotalCost(static_cast<std::uint32_t>(count));
    UIUtility::EnableButton(maxCountButton, count != MostCount());
}
void UIPurchaseConfirmDialog::ShowCount() {
    OnCount(countChooser->Count());
}
int UIPurchaseConfirmDialog::MostCount() const {
    // The smaller of what he can pay for and what the offer allows: 250 owned at a price of 100
    // with 5 allowed give 2. An offer that costs nothing is held by maxCount_ alone.
    return static_cast<int>(std::min(purchaseConfirmButtons->GetMaxPurchasesCount().value_or(maxCount_), maxCount_));
}
void UIPurchaseConfirmDialog::OnClickMaxCount() {
    countChooser->SetCount(MostCount());
    ShowCount();
}

void UIPurchaseConfirmDialog::OnClickDetail() {
    if (DataUtility::ToCodeToken(shopData_->itemCode) == Token::packitem)
        WindowManager::RemoveTemporarilyHideWindow(WindowIndex::PackItemDetailWindow);
    ShopModel::OpenDetailWindow(shopData_, true);
}
void UIPurchaseConfirmDialog::OnClickDressRoomButton() {
    ShopModel::OpenCharacterOutfitView(*shopData_, *this);
}
Button& UIPurchaseConfirmDialog::GetConfirmButton() const {
    return purchaseConfirmButtons->BuyItemButton();
}

// ---- The answer

void UIPurchaseConfirmDialog::Open() {
    PlaySE(Sound::SEID::WindowOpen);
    ItemDetailWindow::Open();
}
// Whoever has asked another shop meanwhile leaves the open one as the server's current one.
void UIPurchaseConfirmDialog::Close() {
    const auto shop = WindowManager::GetWindow<UIShopWindow>();
    // Both checks must come before the base class closes the window. They keep a second Close from
    // playing the sound or syncing the shop again.
    if (IsOpen())
        PlaySE(Sound::SEID::WindowClose);
    if (IsOpen() && shop && shop->IsOpen())
        ShopModel::Get().SyncShop(shop->ShopCode());
    ItemDetailWindow::Close();
}
void UIPurchaseConfirmDialog::Confirm() {
    // The count is read and the dialog closed before the callback runs, so whatever the callback
    // opens isn't closed by this. A count of 0 just closes.
    const int count = countChooser->Count();
    Close();
    if (count > 0)
        CallOnce(confirmCallback, count);
}

// ---- For real money

void UIPurchaseConfirmDialog::OnShown() {
    Follow(ZodoPurchaseListener::OnBought, &UIPurchaseConfirmDialog::OnBought);
    // The confirm buttons follow the inventory themselves; this is for the button that sets the
    // maximum. ShowCount refreshes the buttons first, so it doesn't matter which listener is
    // called first.
    Follow(ItemInventoryModel::Get().OnInventoryUpdated, &UIPurchaseConfirmDialog::ShowCount);
}

void UIPurchaseConfirmDialog::OnClickProductConfirm() {
    // When this returns true the store isn't used, and the dialog closes through the callback
    // given here.
    if (UIPurchaseWindow::BuyOnSite({this, [this] { Close(); }}))
        return;
    const auto store = ZodoPurchaseListener::Instance();
    if (!store)
        return;
    // Stopped only once there is a store to buy from. The outcome doesn't return here but arrives
    // through OnBought.
    AutopilotManager::StopAndTell();
    store->PurchaseIntitialize();
    store->TryPurchase(shopData_->productIdAndroid.Str());
}
// The name of a pack doesn't tell what is in it.
static void TellDelivered(const ShopPurchase::Item& offer) {
    UISimpleGetItemWindow::Counts counts;
    // Adds up by code, so an item that occurs twice is shown once with its sum. An offer with an
    // item count of 0 is treated as one.
    for (const auto& item : RewardItems(offer.itemCode, std::max(offer.itemCount, 1u)))
        counts[item.code] += item.count;
    if (!counts.empty())
        UISimpleGetItemWindow::Show(counts, offer.name.Str(), TextOf("DIC_SHOP_PRODUCT_DELIVERED"));
}
void UIPurchaseConfirmDialog::OnBought(const std::string& product) {
    // The report can be about another product than the one shown, and it can come before any
    // SetUp, when shopData_ is still null.
    if (!shopData_ || shopData_->productIdAndroid.Str() != product)
        return;
    Close();
    TellDelivered(*shopData_);
}
