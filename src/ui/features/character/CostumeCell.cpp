/*
 * Fills the cells of the costume list and answers their taps: one kind for the looks a character
 * has at its rarities, one for costumes that are sold. Setup keeps the table row and the outfit
 * screen, then settles ownership, because the price, the expired panel and the ability colours
 * depend on it. A tap hands the cell to the outfit screen's TryOn. For a sold costume a timer runs
 * to the end of the offer and then turns the cell to its expired look, and closing the shop runs
 * Setup again so that a purchase shows.
 */
#include "CostumeCell.h"

#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/CharacterData.h"
#include "masterdata/CostumeTableData.h"
#include "masterdata/CustumeNotLinedUpDisplayType.h"
#include "masterdata/IconData.h"
#include "masterdata/ShopTabLineUpItemData.h"
#include "masterdata/StackItem.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Shops.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/shop/ShopModel.h"
#include "protocol/enum_item_code_token.h"
#include "ui/features/character/UICharacterOutfit.h"
#include "ui/features/shop/UIShopWindow.h"
#include "ui/widgets/MarkedPortrait.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;
using Norwend::GameTime;
using Norwend::Models::ItemInventoryModel;
using Norwend::Models::ShopModel;

COMPONENT(CostumeCell);
COMPONENT(RarityCostumeCell);
COMPONENT(UIPremiumCostumeCell);

void CostumeCell::SetEquipped(bool isEquiped) {
    isEquipped_ = isEquiped;
    UIUtility::SetActive(equipedFrame, isEquiped);
}
void CostumeCell::SetSelected(bool isSelected) {
    isSelected_ = isSelected;
    UIUtility::SetActive(selectFrame, isSelected);
}
// After this just one of the two groups is active. ExpiredProcess may switch off the disabled
// group as well, so it has to come later than this call.
void CostumeCell::SetPossession(bool isPossenssion) {
    isPossessed_ = isPossenssion;
    UIUtility::SetActive(enabledGroup, isPossenssion);
    UIUtility::SetActive(disabledGroup, !isPossenssion);
}

// ---- Of a rarity

void RarityCostumeCell::Setup(UICharacterOutfit& outfitInfo, const NorwendData::CharacterData& rarityCostumeCharaData,
                              std::int32_t ownedRarity) {
    outfitInfo_ = outfitInfo;
    // Keeps the address and not a copy, so the row has to outlive the cell. It is set before the
    // loop below because Rarity() reads it.
    charaData_ = &rarityCostumeCharaData;
    MarkedPortrait::MarkLooks(*costumeIcon);
    costumeIcon->Setup(rarityCostumeCharaData);
    std::string name = rarityCostumeCharaData.name.Str();
    // Adds the label once per rarity: a look of rarity 3 gets it three times after its name.
    for (std::int32_t i = 0; i < Rarity(); ++i)
        name += TextOf("DIC_COSTUME_RARITY_CELL_LABEL_RARITY_CODE");
    costumeName->text = name;
    // Owning a rarity includes those below it: with ownedRarity 3 the cells of 1 to 3 are owned
    // and that of 4 is not.
    SetPossession(ownedRarity >= Rarity());
    // The rarity is part of the text's key, so rarity 4 asks for DIC_COSTUME_RARE4GET_LABEL.
    if (!IsPossenssion() && Rarity() >= 2)
        UIUtility::SetLabelText(ReleaseDescriptionLabel, TextOf(FormatText("DIC_COSTUME_RARE{0}GET_LABEL", Rarity())));
}
std::uint64_t RarityCostumeCell::Code() const {
    // OrEmpty puts an empty row in place of a null one, so the code can be asked for before Setup.
    return OrEmpty(charaData_).code;
}
std::int32_t RarityCostumeCell::Rarity() const {
    return static_cast<std::int32_t>(OrEmpty(charaData_).rarity);
}

void RarityCostumeCell::OnClickSelected() {
    if (IsPossenssion())
        outfitInfo_->TryOn(*this);
    else
        CommonDialogManager::Open_Ok(TextOf("DIC_COSTUME_NO_RARITY_COTUME_DIALOG_LABEL"));
}

// ---- One that is sold

void UIPremiumCostumeCell::OnWake() {
    constexpr float interval = 60;
    // OnTime is registered once, on waking; later setups change just the end time that the timer
    // counts towards.
    timeCtrl_.Init({this, &UIPremiumCostumeCell::OnTime}, interval);
}

std::uint64_t UIPremiumCostumeCell::Code() const {
    return OrEmpty(costumeData_).code;
}

void UIPremiumCostumeCell::Setup(UICharacterOutfit& outfitInfo, const NorwendData::CostumeTableData& costumeData) {
    outfitInfo_ = outfitInfo;
    costumeData_ = &costumeData;
    costumeName->text = costumeData.description.Str();
    costumeIcon->Setup(OrEmpty(costumeData.icon), costumeData.rarity);
    constexpr auto kCostume = Norwend::Network::mission_protocol::enum_item_code_token::costume;
    // Ownership is looked up by the costume's flags and not by its code. It has to be known before
    // the next two calls, which both branch on IsPossenssion().
    SetPossession(ItemInventoryModel::Get().IsPossenssion(kCostume, costumeData.flagIndex, costumeData.flagBitCount));
    SetupSellInfo();
    ShowAbilityLabel();
}

// Starts from a blank sale area, since the same cell may be set up again, and then adds what
// applies: a live offer gets its price, and its end if it has one; without a live offer an unowned
// costume gets the expired panel and an owned one gets nothing.
void UIPremiumCostumeCell::SetupSellInfo() {
    using NorwendData::CustumeNotLinedUpDisplayType;
    UIUtility::SetActive(expiredGroup, false);
    UIUtility::SetActive(sellInfoRoot, false);
    UIUtility::SetActive(purchaseTimeLimitLabel, false);
    // Drops the end time of an earlier setup, or OnTime could expire this costume by the end of
    // the previous offer.
    timeCtrl_.RecvTime = nullptr;
    const auto offer = ShopTabLineUpItemTableHelper::GetByItemCode(costumeData_->ItemCodeForCheckSale());
    GetObject().SetActive(costumeData_->notLinedUpDisplayType !=
                          static_cast<std::int32_t>(CustumeNotLinedUpDisplayType::SHOULD_NOT_DISPLAY));
    // An offer that has yet to open counts as none: with activateAt 2000 and the time at 1000 this
    // branch is taken.
    if (!offer || offer->activateAt > GameTime::UnixTimeNow()) {
        if (!IsPossenssion())
            ExpiredProcess();
        return;
    }
    UIUtility::SetActive(sellInfoRoot, true);
    priceLabel->text = IsPossenssion() ? "---" : AmountText(offer->priceCount);
    const auto currency = ItemTableHelper::GetStackItem(offer->priceCode);
    currencyIcon->Set(OrEmpty(OrEmpty(currency).icon));
    const std::uint32_t expiredAt = ShopModel::Get().ExpiredAt(*offer);
    // Zero means an offer without an end: the price stays and no time limit is shown.
    if (!expiredAt)
        return;
    UIUtility::SetActive(purchaseTimeLimitLabel, true);
    const DateTime end = GameTime::UnixToLocalDate(expiredAt);
    purchaseTimeLimitLabel->text = FormatText(TextOf("DIC_COSTUME_PURCHASE_LIMIT_TIME_LABEL_FORMAT"), end.Month(),
                                              end.Day(), end.Hour(), end.Minute(), end.Second());
    // The end is in seconds and is widened to 64 bits before the multiplication: 5,000,000 * 1000
    // is already more than 32 bits can hold and would wrap.
    timeCtrl_.Set(GameTime(std::uint64_t{expiredAt} * 1000));
}

// At exactly 0 seconds the costume still counts as on sale. An owned one is left as it is when the
// offer ends.
void UIPremiumCostumeCell::OnTime(double secondsLeft) {
    if (timeCtrl_.RecvTime && secondsLeft < 0 && !IsPossenssion())  // else its sale has no end
        ExpiredProcess();
}

void UIPremiumCostumeCell::ExpiredProcess() {
    // Lights the panel whose index equals the display type, so type 2 lights the third; a type
    // outside the list lights none.
    for (std::size_t i = 0; i < lineupDisplaySettings.size(); ++i)
        UIUtility::SetActive(lineupDisplaySettings.Get(i), std::cmp_equal(i, costumeData_->notLinedUpDisplayType));
    UIUtility::SetActive(expiredGroup, true);
    UIUtility::SetActive(disabledGroup, false);
    UIUtility::SetActive(sellInfoRoot, false);
    UIUtility::SetActive(purchaseTimeLimitLabel, false);
}

void UIPremiumCostumeCell::ShowAbilityLabel() {
    // A costume without abilities gets an array of zeros, which hides the ability labels and
    // brings up the description instead.
    const auto values = CostumeTableHelper::GetAbility(costumeData_).value_or(std::array<std::uint32_t, kAbilities>());
    constexpr std::size_t kCondition = kAbilities - 1;  // it has words in place of a number
    bool isAnyShown = false;
    for (std::size_t i = 0; i < kAbilities; ++i) {
        UIUtility::SetActive(abilityLabelRoot.Get(i), values[i] != 0);
        isAnyShown |= values[i] != 0;
        // For the last entry the number decides just whether it is shown; its text comes from the
        // costume's row.
        abilityLabel[i].text = i == kCondition ? costumeData_->conditionDescription.Str()
                                               : FormatText(TextOf("DIC_CMN_FORMAT_ADDITION"), values[i]);
        abilityLabel[i].color = IsPossenssion() ? ownedColor : offeredColor;
    }
    UIUtility::SetActive(descriptionLabel, !isAnyShown);
}

// Ownership isn't asked here, unlike in the rarity cell: a costume can be tried on before it is
// bought.
void UIPremiumCostumeCell::OnClickSelected() {
    outfitInfo_->TryOn(*this);
}

// ---- Buying it

bool UIPremiumCostumeCell::CanOpenShop() {
    const auto library = WindowManager::GetWindow(WindowIndex::CharacterLibraryDetailWindow);
    return WindowManager::GetActiveCharacterWindow() || (library && library->IsOpen());
}
void UIPremiumCostumeCell::OnClickPurchaseButton() {
    CommonDialogManager::Open_OkCancel(TextOf("DIC_COSTUME_NO_PREMIUM_COSTUME_GO_SHOP_DIALOG_LABEL"),
                                       {this, &UIPremiumCostumeCell::OpenShop});
}
// The windows are checked on confirmation and not at the tap, since they may have changed while
// the dialog was open.
void UIPremiumCostumeCell::OpenShop() {
    if (CanOpenShop())
        UIShopWindow::OpenShopWindow(costumeData_->shopCode, costumeData_->shopTabCategory, {},
                                     {this, [this, shown = costumeData_] {
                                          // The cell may have been given another costume while the
                                          // shop was open; the pointer captured at opening shows
                                          // that, and the callback then does nothing.
                                          if (shown == costumeData_)
                                              OnShopClosed();
                                      }});
}
// Setup reads ownership and the offer anew but leaves the selection mark alone, so IsSelected()
// still tells whether the model has to be dressed again.
void UIPremiumCostumeCell::OnShopClosed() {
    Setup(*outfitInfo_, *costumeData_);
    if (IsSelected())
        OnClickSelected();
    if (IsPossenssion())
        ItemInventoryModel::Get().Refresh();
}
