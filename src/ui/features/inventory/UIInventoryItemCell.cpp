/*
 * Fills one row of an inventory list: texts, icon, marks and the buttons that fit the item.
 * Initialize takes the prepared parameter, ShowButtons decides which buttons are shown, which work
 * and what reason a greyed one gives, and ShowAnima then reuses the level labels. Guild support
 * changes a row that is filled already, so it has to come after Initialize. The click handlers
 * work on what the last Initialize kept and hand over to InventoryActions or a window.
 */
#include "UIInventoryItemCell.h"

#include "InventoryActions.h"
#include "UIInventoryWindowBase.h"
#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/ItemConvertData.h"
#include "masterdata/ItemKinds.h"
#include "masterdata/TextOf.h"
#include "models/anima/AnimaInventoryInfo.h"
#include "models/inventory/OwnedAnima.h"
#include "protocol/enum_item_code_token.h"
#include "ui/features/inventory/ItemDetails.h"
#include "ui/features/inventory/UIInventoryWindow.h"
#include "ui/features/synthesis/UIAnimaSynthesisWindow.h"
#include "ui/widgets/UIButtonExtentions.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Token = Norwend::Network::mission_protocol::enum_item_code_token;

COMPONENT(UIInventoryItemCell);

static std::int32_t KindOf(const NorwendData::INorwendItemData& item) {
    return DataUtility::ToCodeToken(item.Code);
}
// ParameterOf disables a facility exactly when it is installed. A part can also be disabled by a
// running synthesis, so for everything else IsEquip decides.
static bool IsBuilt(const UIInventoryCellBase::CellParameter& parameter) {
    return parameter.IsNorwendItem &&
           (KindOf(parameter.Data) == Token::norwend_facilities ? parameter.Disabled : parameter.IsEquip);
}

// ---- What it shows

void UIInventoryItemCell::Initialize(const ItemInfo& item, const CellParameter& parameter) {
    UIInventoryCellBase::Initialize(item, parameter);
    itemData_ = parameter.Data;
    const std::int32_t kind = KindOf(itemData_);
    itemNameLabel->text = NameOf(itemData_);
    itemDescriptionLabel->text = itemData_.Description.Str();

    UIUtility::SetActive(itemCountLabel, parameter.Count.has_value());
    itemCountLabel->text = parameter.Count ? AmountText(*parameter.Count) : TextOf("DIC_INVENTORY_CELL_EMPTY");
    // For an anima, ShowAnima later uses these two labels for the number needed.
    const bool showsLevel = parameter.Level && kind != Token::anima && kind != Token::anima2;
    UIUtility::SetActive(itemLevelTitleLabel, showsLevel);
    UIUtility::SetActive(itemLevelLabel, showsLevel);
    itemLevelTitleLabel->text = TextOf("DIC_INVENTORY_CELL_LEVEL");
    itemLevelLabel->text = parameter.Level ? std::to_string(*parameter.Level) : "";

    ShowIcon(*itemIcon, parameter);
    const bool isMaterial = ItemKind::Of(itemData_.Code).isMaterial;
    itemIcon->ShowCollider = (isMaterial && !parameter.Disabled) || kind == Token::norwend_parts;
    // A part must come with its item, as the serial is read from it.
    if (kind == Token::norwend_parts)
        itemIcon->SetSerial(item->Serial);
    // What is built already is disabled too, but its button says so and the row isn't greyed.
    UIUtility::SetActive(disabledFilter, parameter.Disabled && !IsBuilt(parameter));
    UIUtility::SetActive(battleSetLabel, parameter.IsEquipKVB);
    // Undoes SetGuildItemSupportMode, in case the cell was used for that before.
    UIUtility::SetActive(guildRequestDisableMaskObj, false);
    UIUtility::SetActive(guildRequestLockedObj, false);
    UIUtility::SetActive(guildItemSupportButton, false);
    ShowNew(parameter.isNew && kind != Token::norwend_facilities);
    cellButton->SetEnabled(kind == Token::norwend_parts);
    // This hides the release button and ShowAnima may show it again, so the order must stay.
    ShowButtons(parameter);
    if (kind == Token::anima)
        ShowAnima();
}

void UIInventoryItemCell::ShowButtons(const CellParameter& parameter) {
    const std::int32_t kind = KindOf(itemData_);
    const bool isPart = kind == Token::norwend_parts;
    const bool isEnabled = !parameter.Disabled;
    const bool isTold = !parameter.IsNorwendItem || isPart;  // what is built of it has no further buttons
    const auto show = [](const Bound<Button>& button, bool isShown, bool isEnabled, const char* whyNot) {
        UIUtility::SetActive(button, isShown);
        WhyGrey::EnableButton(button, isEnabled, whyNot);
    };

    // Being built is named before a missing place, and whatever else disables the item reads as
    // not fitting.
    show(buildItemButton, parameter.IsNorwendItem, isEnabled && !parameter.equipLimit,
         IsBuilt(parameter)     ? "DIC_WHY_IN_USE"
         : parameter.equipLimit ? "DIC_WHY_NO_PLACE"
                                : "DIC_WHY_DOESNT_FIT");
    buildItemButtonLabel->text =
        TextOf(IsBuilt(parameter) ? "DIC_INVENTORY_CELL_BUTTON_BUILD_ALREADY" : "DIC_INVENTORY_CELL_BUTTON_BUILD");

    const auto stack = itemData_.As<NorwendData::StackItem>();
    const bool isTaken = stack && InventoryActions::IsAcceptedQuest(*stack);
    show(useItemButton, isTold && parameter.isUseButton, isEnabled && !isTaken,
         isTaken ? "DIC_WHY_QUEST_TAKEN" : "DIC_WHY_NOT_NOW");

    const bool isPicking = UIInventoryWindowBase::IsPicking();
    // Whether the button is there depends on the master data, whether it works on the parameter: a
    // favorite part with sellable data still shows it, greyed. Accessories have none here.
    const bool isSold =
        kind != Token::accessory && itemData_.Sellable && !(isPart && parameter.isUseMergeItemButton) && !isPicking;
    show(sellItemButton, isTold && isSold, isEnabled && parameter.isSellable, "DIC_WHY_KEPT");

    // An accessory of rarity 1 keeps a greyed button; from 2 on it works, unless the parameter is
    // disabled.
    const bool canBeMerged = isEnabled && (kind != Token::accessory || itemData_.Rarity >= 2);
    const bool isMerged = parameter.isUseMergeItemButton && !(kind == Token::accessory && isPicking);
    show(mergeItemButton, isTold && isMerged, canBeMerged, "DIC_WHY_CANT_COMBINE");
    const auto window = WindowManager::GetWindow<UIAnimaSynthesisWindow>();
    const bool isConversion = std::dynamic_pointer_cast<AnimaInventoryInfo>(Item) && window &&
                              window->UIType() == NorwendData::ItemConvertData::eUIType::Convert;
    mergeItemButtonLabel->text = TextOf(kind == Token::accessory ? "DIC_INVENTORY_CELL_BUTTON_MERGE_ACCESSORY"
                                        : isConversion           ? "DIC_INVENTORY_CELL_BUTTON_CONVERT"
                                                                 : "DIC_INVENTORY_CELL_BUTTON_MERGE");
    // Changes what show has just set, so it has to come after it. It is skipped when the button is
    // greyed already, which keeps the reason given above.
    if (parameter.isUseMergeItemButton && canBeMerged)  // it still tells what is missing
        UIButtonExtentions::EnabledButton(*mergeItemButton, InventoryActions::CanMerge(itemData_));

    const auto accessory = AccessoryItem();
    // The null test comes first in each condition, so for other items the button is simply hidden.
    // At the highest level that reason is given even if the accessory is worn too.
    show(enhanceButton, accessory && !isPicking, accessory && !accessory->IsMaxLevel() && !accessory->IsEquiped(),
         accessory && accessory->IsMaxLevel() ? "DIC_WHY_HIGHEST_LEVEL" : "DIC_WHY_WORN");
    UIUtility::SetActive(releaseButton, false);
}

// How many of them are needed, and whether somebody can come of them now.
void UIInventoryItemCell::ShowAnima() {
    const auto anima = std::dynamic_pointer_cast<AnimaInventoryInfo>(Item);
    if (!anima)
        return;
    const auto window = WindowManager::GetWindow<UIAnimaSynthesisWindow>();
    const bool isPicking = window && window->DstItemCodeTemp();
    // Governs just the two labels, which now hold the number needed for a character. The release
    // button asks CanConvertAnimaToCharacter instead, and stays hidden while a destination is
    // chosen in the synthesis window.
    const bool canCome = OwnedAnima::CanConvertingAnima(*anima);
    UIUtility::SetActive(itemLevelTitleLabel, canCome);
    UIUtility::SetActive(itemLevelLabel, canCome);
    itemLevelTitleLabel->text = TextOf("DIC_ANIMA_RELEASE_NEED_COUNT");
    itemLevelLabel->text = std::to_string(OwnedAnima::NeedConvertAnimaToCharacter(*anima));
    UIUtility::SetActive(releaseButton, !isPicking && OwnedAnima::CanConvertAnimaToCharacter(*anima));
}

void UIInventoryItemCell::SetGuildItemSupportMode(std::uint32_t maxRequest, bool isUnlocked,
                                                  const Callback<>& onClick) {
    for (const auto* button :
         {&buildItemButton, &sellItemButton, &mergeItemButton, &releaseButton, &enhanceButton, &useItemButton})
        UIUtility::SetActive(*button, false);
    UIUtility::SetActive(guildItemSupportButton, true);
    // A maxRequest of 0 puts the mask on and greys the button; the lock mark depends on isUnlocked
    // alone.
    UIUtility::SetActive(guildRequestDisableMaskObj, !maxRequest);
    if (guildItemSupportButton)  // a touch tells why
        UIButtonExtentions::EnabledButton(*guildItemSupportButton, maxRequest != 0);
    UIUtility::SetActive(guildRequestLockedObj, !isUnlocked);
    onClickGuildSupport_ = onClick;
}

// ---- Buttons

UIInventoryItemCell::Accessory UIInventoryItemCell::AccessoryItem() const {
    return std::dynamic_pointer_cast<AccessoryInventoryInfo>(Item);
}

void UIInventoryItemCell::OnClickUseItem() {
    if (OnUseAction)
        OnUseAction(Item);
    else
        InventoryActions::OpenInfo(Item, true);
}
void UIInventoryItemCell::OnClickSellItem() {
    InventoryActions::OpenInfo(Item, false);
}
void UIInventoryItemCell::OnClickMergeItem() {
    // An accessory goes its own way, just as its button has a label of its own.
    if (const auto accessory = AccessoryItem())
        OnClickdAccessoryMergeItem(accessory);
    else
        InventoryActions::Merge(Item);
}

// Initialize enables the cell button for parts alone. Item must not be null here.
void UIInventoryItemCell::OnClickCell() {
    ItemDetails::Open(itemData_, {.serial = Item->Serial});
}

void UIInventoryItemCell::OnClickReleasebutton() {
    const auto window = WindowManager::GetWindow<UIInventoryWindow>();
    const auto anima = std::dynamic_pointer_cast<AnimaInventoryInfo>(Item);
    // The window may exist without being open, so both are asked. A press does nothing if either
    // fails or the item is no anima.
    if (window && window->IsOpen() && anima)
        window->ReleaseCharacter(anima);
}
