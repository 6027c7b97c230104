/*
 * Draws one offer of a shop and passes the player's touches on to the owner's callbacks. SetUp
 * works out from the offer and the ShopItemLook whether it can be bought, and shows price, marks
 * and signs accordingly; it may be called again whenever something changes. The touch handlers
 * rely on isPurchasable_ and isAvailableItemPayment_ as the last SetUp left them. Between calls
 * only the time left and the mark for new things are brought up to date.
 */
#include "UIShopItemCell.h"

#include "core/GameTime.h"
#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/TextFormat.h"
#include "engine/Time.h"
#include "engine/Toggle.h"
#include "masterdata/DataUtility.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/ShopTabLineUpItemData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "models/hud/BadgeManager.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/enum_item_code_token.h"
#include "ui/features/shop/ShopPurchase.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"

COMPONENT(UIShopItemCell);

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Norwend::GameTime;
using Token = Norwend::Network::mission_protocol::enum_item_code_token;

void UIShopItemCell::SetUp(const Info& info, const ShopItemLook& look) {
    info_ = info;
    const Item& item = *info->Data;
    const auto token = DataUtility::ToCodeToken(item.itemCode);
    itemNameLabel->text = item.name.Str();
    itemDescriptionLabel->text = item.description.Str();
    ShopPurchase::ShowIcon(*itemDataIcon, item);
    endDate_ = ShopModel::Get().ExpiredAt(item);
    UIUtility::SetActive(timeLimitLabel, endDate_ != 0);
    ShowTimeLeft();

    const auto left = info->CountLeft();
    const bool isOwned = ShopPurchase::IsOwned(item.itemCode), isSoldOut = info->IsSoldOut(),
               isGone = isOwned || isSoldOut || !look.isSold;
    // An offer without a limit has no count; the 0 that the label then gets stays hidden.
    UIUtility::SetActive(purchaseLimitRoot, left.has_value() && !isGone);
    purchaseLimitLabel->text = FormatText(TextOf("DIC_CMN_NUMBER_FORMAT1"), left.value_or(0));
    UIUtility::SetActive(discountRoot, item.discountRate != 0);
    discountLabel->text = std::to_string(item.discountRate);
    // The tens digit of pickupState marks a recommendation, the units digit something new (see
    // ShowWhetherNew): 10 is only recommended, 1 only new, 11 both.
    UIUtility::SetActive(recommendedObject, item.pickupState / 10 % 10 == 1);
    UIUtility::SetActive(recommendedNavigation, look.isRecommended);

    // Either level is enough to lock it: with level 4 where 5 is required, the guild level no
    // longer matters.
    const bool isLevelLocked =
        look.norwendLevel < item.requiredNorwendLevel || look.guildAuthLevel < item.requiredGuildAuthLevel;
    ShowPrice(item, isLevelLocked);
    // The way of payment matters only while several things are chosen. It is kept apart from
    // isPurchasable_, so that the toggle stays visible and can explain the refusal.
    isAvailableItemPayment_ = !look.isPackage || ShopModel::PackagePurchasePaymentValidation(item);
    isPurchasable_ = !isLevelLocked && !isGone && !look.isPackageImpossible && look.isUnlocked;
    UIUtility::SetActive(LockedFilter, isLevelLocked);
    UIUtility::SetActive(filterSprite, !isGone && (!isPurchasable_ || !isAvailableItemPayment_));
    // At most one of the three signs is seen: sold out goes before already owned, and both go
    // before not sold by the store.
    UIUtility::SetActive(soldOut, isSoldOut);
    UIUtility::SetActive(alreadyHave, isOwned && !isSoldOut);
    UIUtility::SetActive(notSold, !look.isSold && !isOwned && !isSoldOut);
    const int owned = token == Token::norwend_facilities ? ShopPurchase::CountOwned(item.itemCode) : 0;
    UIUtility::SetActive(ownedLabel, owned > 0);
    ownedLabel->text = TextOf("DIC_CMN_POSSESSION_COUNT") + " " + AmountText(owned);
    UIUtility::SetActive(lockWidget, !look.isUnlocked);
    UIUtility::SetActive(lineupGroupSprite, !look.isUnlocked && !isSoldOut && look.lockGroup > 0);
    lineupGroupSprite->spriteName = FormatText(GameSettingsHelper::ShopUnlockLineupSpriteFormat(), look.lockGroup);

    const bool hasDetails = token == Token::packitem || token == Token::norwend_facilities ||
                            token == Token::norwend_parts || token == Token::norwend_cover;
    UIUtility::SetActive(detailButton, hasDetails);
    UIUtility::SetActive(buyItemButton, !look.isPackage && !isGone);  // a sign stands in its place
    UIUtility::EnableButton(buyItemButton, isPurchasable_);
    UIUtility::SetActive(priceOfOne, look.isPackage && !isGone);
    UIUtility::SetActive(soldSingly, look.isPackageImpossible && !isGone);
    UIUtility::SetActive(multiSelectToggle, look.isPackage && isPurchasable_);
    multiSelectToggle->Set(look.number > 0, false);
    UIUtility::SetLabelText(multiSelectToggle->GetObject().FindBelow<Label>(),
                            TextOf(look.number > 0 ? "DIC_SHOP_CHOSEN" : "DIC_SHOP_CHOOSE"));
    UIUtility::SetActive(selectNumberLabel, look.number > 0);
    selectNumberLabel->text = FormatText("No. {0}", look.number);
    // Comes after isPurchasable_ is set, because a facility counts as new only if it can be
    // bought.
    ShowWhetherNew();
}

// What is sold for real money has no picture of a currency.
void UIShopItemCell::ShowPrice(const Item& item, bool isLevelLocked) {
    // A product id decides that real money is asked. Such a price is shown even if the level is
    // too low, whereas a price in items gives way to the required level.
    const bool isForMoney = !item.productIdAndroid.IsEmpty();
    const auto currency = ItemTableHelper::GetItemData(item.priceCode);
    UIUtility::SetActive(priceIcon, !isForMoney && !isLevelLocked);
    priceIcon->Set(currency.Icon);
    UIUtility::SetActive(accountLevelLabel, !isForMoney && isLevelLocked);
    accountLevelLabel->text = FormatText(TextOf("DIC_SHOP_UNLOCK_NORWEND_LEVEL_FORMAT"), item.requiredNorwendLevel);
    UIUtility::SetActive(costLabel, isForMoney || !isLevelLocked);
    costLabel->text = isForMoney ? ShopPurchase::PriceInMoney(item) : AmountText(item.priceCount);
    UIUtility::SetActive(priceOfOneIcon, !isForMoney && !isLevelLocked);
    priceOfOneIcon->Set(currency.Icon);
    // Copies what the two labels above were just given, so it has to follow them.
    priceOfOneLabel->text = !isForMoney && isLevelLocked ? accountLevelLabel->text : costLabel->text;
    UIUtility::SetActive(paymentRoot, DataUtility::IsPaymentStone(item.priceCode));
}

// ---- How long it is on sale

void UIShopItemCell::ShowTimeLeft() {
    elapsedTime_ = 0;
    if (!endDate_)
        return;
    const std::uint64_t now = GameTime::UnixTimeNow();
    // The numbers are unsigned, so a plain difference would wrap round to a huge time once the end
    // has passed. With the end at 1000, 940 leaves 60 and 1005 leaves 0.
    const std::uint64_t left = endDate_ > now ? endDate_ - now : 0;
    timeLimitLabel->text = ShopPurchase::TimeLeft(left);
    // The label keeps its last text for no time left, and later calls return early.
    if (!left)
        endDate_ = 0;
}
// Adds up frame times and renews the text about twice a second; ShowTimeLeft sets the sum back to
// 0.
void UIShopItemCell::OnFrame() {
    constexpr float kDisplayUpdateInterval = 0.5f;
    elapsedTime_ += Time::Delta();
    if (elapsedTime_ >= kDisplayUpdateInterval)
        ShowTimeLeft();
}

// ---- Marks

void UIShopItemCell::OnShown() {
    if (const auto badges = BadgeManager::GetInstance())
        Follow(badges->OnUpdateNewNorwendFacilityShopData, &UIShopItemCell::ShowWhetherNew);
}

static bool IsUnseenFacility(std::uint64_t itemCode) {
    return DataUtility::ToCodeToken(itemCode) == Token::norwend_facilities &&
           !BadgeManager::ContainsCheckedNorwendFacilityShopData(itemCode);
}
// Also runs when the badges change, which can be before the first SetUp; without an offer nothing
// is new.
void UIShopItemCell::ShowWhetherNew() {
    const bool isNew =
        info_ && (info_->Data->pickupState % 10 == 1 || (isPurchasable_ && IsUnseenFacility(info_->Data->itemCode)));
    UIUtility::SetActive(newObject, isNew);
}

// ---- Touches

void UIShopItemCell::OnClickBuyItem() {
    if (!isPurchasable_)
        return;
    // Buying counts as having seen the facility, so it is noted before the callback takes over.
    if (IsUnseenFacility(info_->Data->itemCode))
        BadgeManager::CheckNorwendFacilityShopData(info_->Data->itemCode);
    buyItemCallback(info_);
}
void UIShopItemCell::OnClickDetail() {
    ShopModel::OpenDetailWindow(info_->Data, isPurchasable_);
}
void UIShopItemCell::OnSelectToggleChange() {
    const bool isOn = multiSelectToggle->IsOn();
    // If the payment doesn't suit a package, the toggle is put back and the owner hears nothing.
    // The message comes only when it was switched on.
    if (isAvailableItemPayment_)
        return clickItemCallback(info_, isOn);
    multiSelectToggle->Set(false, false);
    if (isOn)
        CommonDialogManager::Open_Ok(TextOf("DIC_SHOP_PACKAGEBUY_UNAVAILABLE"), {}, true);
}
