/*
 * Asks whether a rune is to be set on a place, or tells why it can't be, and offers what fits the
 * result code: confirming, removing or a limit break. SetUp stores the piece, the places, the cost
 * and the result, and Refresh derives all widgets from them. When the inventory changes, Judge may
 * replace the result before the next Refresh. Setting and removing are left to the callbacks that
 * whoever opens the dialog provides. The second dialog lists the needed materials beside what is
 * owned.
 */
#include "UIEquipmentBoardConfirmDialog.h"

#include <algorithm>

#include "UIEquipmentBoard.h"
#include "UIEquipmentBoardSlot.h"
#include "UIEquipmentLimitBreakWindow.h"
#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/EquipmentBoardData.h"
#include "masterdata/EquipmentBoardEffectData.h"
#include "masterdata/ItemData.h"
#include "masterdata/StackItem.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "protocol/enum_result_state.h"
#include "ui/features/promotion/UICampaignBand.h"
#include "ui/features/shop/CheckGold.h"
#include "ui/features/skill/UIRequirementItemCell.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Result = Norwend::Network::mission_protocol::enum_result_state;

COMPONENT(UIEquipmentBoardConfirmDialog);
COMPONENT(UIEquipmentBoardNotEnoughMaterialListConfirmDialog);

// ---- UIEquipmentBoardConfirmDialog

void UIEquipmentBoardConfirmDialog::OnShown() {
    WindowBase::OnShown();
    Follow(ItemInventoryModel::Get().OnInventoryUpdated, &UIEquipmentBoardConfirmDialog::OnInventoryUpdated);
}
// What was short may be there by now, and the other way round. All else only the server knows.
void UIEquipmentBoardConfirmDialog::OnInventoryUpdated() {
    // An update may come before SetUp has stored a piece.
    if (!inventoryInfo_)
        return;
    // These three can turn into one another: if the gold that was short has come in,
    // notenough_gold becomes 0 and the message goes away. A result such as limited_level is left
    // as the server gave it.
    if (resultCode_ == 0 || resultCode_ == Result::error_equipmentboard_notenough_material ||
        resultCode_ == Result::error_equipmentboard_notenough_gold)
        resultCode_ = Judge();
    Refresh();
}
std::uint32_t UIEquipmentBoardConfirmDialog::Judge() const {
    const auto& owned = ItemInventoryModel::Get();
    // Counts the materials of all places that would open, not only of the clicked one that the
    // dialog shows.
    const auto needed = inventoryInfo_->equipmentBoardInfo->GetRequiredMaterialList(openSlots_);
    const bool hasAll = std::all_of(needed.begin(), needed.end(), [&](const auto& material) {
        return owned.HasEnoughItem(material.materialItemCode, material.materialCount);
    });
    // Materials go before gold: if both are short, the result names the materials, and gold comes
    // up only once they are there.
    return !hasAll                       ? Result::error_equipmentboard_notenough_material
           : !owned.HasEnoughGold(cost_) ? Result::error_equipmentboard_notenough_gold
                                         : 0;
}

void UIEquipmentBoardConfirmDialog::SetUp(const Equipment& inventoryInfo, std::uint32_t slotCode,
                                          const Slots& openSlots, std::uint32_t result) {
    inventoryInfo_ = inventoryInfo;
    slotCode_ = slotCode;
    // Without a list the clicked place stands for itself, as when the board opens the dialog for a
    // filled place without asking the server. Cost and materials are therefore reckoned for at
    // least one code.
    openSlots_ = openSlots.empty() ? Slots{slotCode} : openSlots;
    resultCode_ = result;
    std::uint64_t gold = 0;
    // Sums up every place that would open: three at 100, 200 and 300 make 600, which then goes
    // through PriceOf. Codes that the board doesn't have add nothing.
    for (const std::uint32_t code : openSlots_)
        if (const auto slot = inventoryInfo->equipmentBoardInfo->GetEquipmentBoardSlotInfo(code))
            gold += OrEmpty(slot->equipmentBoardData).itemUpgradePrice;
    const GrowthPrice price = UIEquipmentBoard::PriceOf(*inventoryInfo, gold);
    cost_ = price.gold;
    // Removal comes as a result code, too. It shows neither the gold nor a campaign, since nothing
    // is set.
    const bool isRemoval = result == Result::error_equipmentboard_opened;
    UIUtility::SetActive(GoldRoot, !isRemoval);
    campaignBand->SetUp(isRemoval ? nullptr : price.campaign);
    Refresh();
}

static std::string ResultKey(std::uint32_t result) {
    // The order is part of the text keys: the number is the position plus 1, so opened gives 1 and
    // notenough_gold gives 4. Moving an entry would attach other messages to the codes.
    static constexpr Result::Value kOwnTexts[] = {Result::error_equipmentboard_opened,
                                                  Result::error_equipmentboard_limited_level,
                                                  Result::error_equipmentboard_notenough_material,
                                                  Result::error_equipmentboard_notenough_gold,
                                                  Result::error_equipmentboard_parentslot_noopen,
                                                  Result::error_campaign_code};
    const auto own = std::find(std::begin(kOwnTexts), std::end(kOwnTexts), result);
    // A result that isn't in the list takes the number of error_equipmentboard_unknown, so it
    // still gets a message.
    const auto number = own != std::end(kOwnTexts) ? static_cast<std::uint32_t>(own - std::begin(kOwnTexts)) + 1
                                                   : static_cast<std::uint32_t>(Result::error_equipmentboard_unknown);
    return "DIC_EQUIP_BOARD_RESULT_MSG_" + std::to_string(number);
}

void UIEquipmentBoardConfirmDialog::Refresh() {
    const auto slot = inventoryInfo_->equipmentBoardInfo->GetEquipmentBoardSlotInfo(slotCode_);
    // The board may have changed since SetUp. If the clicked place has no data any more, there is
    // nothing left to ask about.
    if (!slot || !slot->equipmentBoardData)
        return Close();
    const auto& owned = ItemInventoryModel::Get();
    effectLabel->text = WhatRuneBrings(OrEmpty(slot->equipmentBoardEffectData));
    const auto& materials = slot->equipmentBoardData->materialItemList;
    // Entries with a count of 0 are passed over, and the first real one is shown. It belongs to
    // the clicked place alone, whereas the gold below covers all places that would open.
    const auto material =
        std::find_if(materials.begin(), materials.end(), [](const auto& one) { return one.materialCount != 0; });
    const bool isAnyNeeded = material != materials.end();  // else it takes gold alone
    UIUtility::SetActive(MaterialIcon, isAnyNeeded);
    UIUtility::SetActive(materialRoot, isAnyNeeded);
    // Without a needed material the iterator stands at the end and must not be read.
    if (isAnyNeeded) {
        const auto item = ItemTableHelper::GetItemData(material->materialItemCode, true);
        MaterialIcon->Setup(item, true);
        NameLabel->text = item.Name.Str();
        DescriptionLabel->text = OrEmpty(ItemTableHelper::GetStackItem(material->materialItemCode)).description.Str();
        OwnedItemLabel->text =
            FormatText(TextOf("DIC_CMN_FRACTION_FORMAT5"), owned.GetPossessionCount(material->materialItemCode),
                       material->materialCount);
    }
    // Tells the player that more than the clicked place opens, which is why the gold can exceed
    // the price of that one.
    UIUtility::SetActive(MultipleOpenLabel, openSlots_.size() > 1);
    RequiredGold->text = AmountText(cost_);
    RequiredGold->color = owned.HasEnoughGold(cost_) ? goldLabelDefaultColor : goldLabelDisableColor;

    // At most one of these is true. With none of them, the result is either 0 or a refusal that
    // the player can do nothing about here.
    const bool isMaterialShort = resultCode_ == Result::error_equipmentboard_notenough_material,
               isGoldShort = resultCode_ == Result::error_equipmentboard_notenough_gold,
               isRemoval = resultCode_ == Result::error_equipmentboard_opened,
               isLimited = resultCode_ == Result::error_equipmentboard_limited_level;
    UIUtility::SetActive(ResultLabel, resultCode_ != 0);
    ResultLabel->text = resultCode_ ? TextOf(ResultKey(resultCode_)) : "";
    ConfirmButtonLabel->text = TextOf(isGoldShort       ? "DIC_CMN_GOLD"
                                      : isMaterialShort ? "DIC_EQUIP_BOARD_NOT_ENOUGH_MATERIAL_CHECK"
                                                        : "DIC_EQUIP_BOARD_ATTACH");
    // Removal and limit break have buttons of their own in place of this one.
    UIUtility::SetActive(ConfirmButton, !isRemoval && !isLimited);
    // Stays usable when something is short, because OnClickConfirm then leads on to the material
    // list or the gold check. Other refusals, such as error_equipmentboard_parentslot_noopen,
    // leave the button visible but disabled.
    UIUtility::EnableButton(ConfirmButton, !resultCode_ || isMaterialShort || isGoldShort);
    UIUtility::SetActive(RemoveButton, isRemoval);
    UIUtility::SetActive(EquipLimitBreakButton, isLimited);
}

void UIEquipmentBoardConfirmDialog::OnClickConfirm() {
    // The list opens on top and this dialog stays, so that OnInventoryUpdated can turn it into a
    // plain confirmation once the materials are there.
    if (resultCode_ == Result::error_equipmentboard_notenough_material)
        return WindowManager::CreateAndOpen<UIEquipmentBoardNotEnoughMaterialListConfirmDialog>(
            [needed = inventoryInfo_->equipmentBoardInfo->GetRequiredMaterialList(openSlots_)](auto& window) {
                window.Setup(needed);
            });
    // If the check fails the dialog stays open; if it passes, the rune is set as usual.
    if (resultCode_ == Result::error_equipmentboard_notenough_gold && !CheckGold(cost_))
        return;
    // If TellEnd returns true, no rune is set, yet the dialog closes all the same.
    if (!UICampaignBand::TellEnd(campaignBand))
        confirmCallback();
    Close();
}
void UIEquipmentBoardConfirmDialog::OnClickRemove() {
    // Nothing is removed here: the board's callback opens the reset dialog, which asks for itself.
    removeCallback();
    Close();
}
void UIEquipmentBoardConfirmDialog::OnClickEquipLimitBreak() {
    // The limit break needs its facility; without it the player gets a message and this dialog
    // stays open.
    if (!NorwendFacilityInstallModel::Get().Granted().EquipmentLimitBreak)
        return CommonDialogManager::Open_Ok(TextOf("DIC_EQUIP_BOARD_TRAINING_FACILITY_ERROR_MSG"));
    // The window is opened for a character, so a piece without one leads nowhere.
    const auto wearer = inventoryInfo_->CharacterInfo;
    if (!wearer)
        return;
    using Tab = UIEquipmentLimitBreakWindow::EquipmentTabType;
    WindowManager::CreateAndOpen<UIEquipmentLimitBreakWindow>(
        [serial = wearer->Serial, tab = static_cast<Tab>(OrEmpty(inventoryInfo_->Data).equipSlot)](auto& window) {
            window.Setup(ItemInventoryModel::Get().GetCharacterFromSerial(serial), tab, true);
        });
    Close();
}

// ---- UIEquipmentBoardNotEnoughMaterialListConfirmDialog

void UIEquipmentBoardNotEnoughMaterialListConfirmDialog::OnShown() {
    WindowBase::OnShown();
    Follow(ItemInventoryModel::Get().OnInventoryUpdated,
           &UIEquipmentBoardNotEnoughMaterialListConfirmDialog::OnInventoryUpdated);
}
void UIEquipmentBoardNotEnoughMaterialListConfirmDialog::OnInventoryUpdated() {
    // Hands over a copy, as Setup assigns its argument to this very list and then goes on reading
    // the argument.
    Setup(std::vector(requireMaterialList_));
}

void UIEquipmentBoardNotEnoughMaterialListConfirmDialog::Setup(
    const std::vector<NorwendData::MaterialItem>& materialList) {
    // Kept for later updates: the needed amounts stay the same, while the owned ones are read anew
    // for each cell.
    requireMaterialList_ = materialList;
    cells_.Show(tableView, cellTemplate, materialList, [](UIRequirementItemCell& cell, const auto& material) {
        const auto owned = ItemInventoryModel::Get().GetPossessionCount(material.materialItemCode);
        cell.Setup(ItemTableHelper::GetItemData(material.materialItemCode, true), material.materialCount,
                   static_cast<std::uint32_t>(owned), true);
    });
}
