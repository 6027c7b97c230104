/*
 * Fills the cell of a worn piece with its stats, bonuses, badge and awakening gauge, and opens the
 * windows for enhancing and training it. SetUp draws all of this from the piece, while OnShown
 * follows the inventory so that the badge keeps up without another SetUp. Whether enhancement is
 * installed decides the color of its button, the gauge and what a touch on the button does. The
 * owner of the cell switches the buttons and the two filters, and hears of touches through
 * callbacks.
 */
#include "UIEquipmentInfoCell.h"

#include <algorithm>
#include <cmath>

#include "EquipmentEnhanceSelectWindow.h"
#include "UIEnhanceLevelBanner.h"
#include "UIEquipmentLimitBreakWindow.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Slider.h"
#include "masterdata/ArmorParam.h"
#include "masterdata/ItemData.h"
#include "masterdata/NorwendFacilityData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Equipment.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Norwend.h"
#include "models/TheField.h"
#include "models/character/CharacterInventoryInfo.h"
#include "models/hud/BadgeManager.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "protocol/enum_norwendfacility_effect_type.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/inventory/UIInventoryWindowBase.h"
#include "ui/features/shop/UIShopWindow.h"
#include "ui/widgets/Badges.h"
#include "ui/widgets/UIUtility.h"
#include "ui/widgets/WidgetExtensions.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WayBack.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

COMPONENT(UIEquipmentInfoCell);

// It is the presence of a level that counts, not its number: a level of 0 would count as installed
// as well.
static bool IsEnhancementInstalled() {
    return NorwendFacilityInstallModel::Get().UnlockEquipmentLevel().has_value();
}

void UIEquipmentInfoCell::OnShown() {
    UpdateNotificationBadge();
    Follow(ItemInventoryModel::Get().OnUpdateEquipmentInventoryInfo, &UIEquipmentInfoCell::UpdateNotificationBadge);
    ShowTrainingButton();
}

void UIEquipmentInfoCell::UpdateNotificationBadge() {
    // Until SetUp has given a character there is nothing to compare with, and the badge is left as
    // it is.
    if (characterInfo_)
        UIUtility::SetVisibleBadge(
            notificationBadgeController,
            BadgeManager::HasUpperRankEquipment(*characterInfo_, static_cast<CharacterStats::EquipmentType>(slot_)));
}

// ---- What it is worth

void UIEquipmentInfoCell::SetUp(const Equipment& equipInfo, const Character& characterInfo, std::uint8_t slot) {
    // Comes first, as ShowBonuses and the badge read equipInfo_ and characterInfo_, which the base
    // class holds.
    UIEquipCell::SetUp(equipInfo, characterInfo, slot);
    // With a base of 100, a current value of 150 and 20 from the slot, this shows 100 and the next
    // call 150 - 100 - 20 = 30.
    SetCharacterParameterLabel(equipInfo->BaseArmorParam);
    // What runes and auxiliaries add; a stronger slot has labels of its own.
    SetEquipmentParameterLabel(ItemTableHelper::SubtractArmorParam(
        ItemTableHelper::SubtractArmorParam(equipInfo->NowArmorParam, equipInfo->BaseArmorParam),
        equipInfo->SlotEnhanceArmorParam));
    // Gets the current values besides the base, so that a stat which only bonuses bring is taken
    // into account.
    HideRowsWithout({equipInfo->BaseArmorParam, equipInfo->NowArmorParam});
    // Grey without its facility, of which a touch then tells.
    UIUtility::EnableButton(strengthenEquipmenButton, true);
    // Changes the color only. The button was enabled just before, so that a touch still reaches
    // OnClickEquipmentBoard and its dialog.
    WidgetExtensions::SetColorState(*strengthenEquipmenButton,
                                    IsEnhancementInstalled() ? Button::State::Normal : Button::State::Disabled, true);
    UpdateNotificationBadge();
    ShowBonuses();
    UIUtility::SetActive(enhanceLevel, equipInfo->EnhanceLevel > 0);
    enhanceLevel->Set(equipInfo->EnhanceLevel);
    const auto& board = equipInfo->equipmentBoardInfo;
    UIUtility::SetActive(awakeGaugeObj, board && IsEnhancementInstalled());
    // The gauge is the last step because of this return: anything that a piece without a board
    // needs as well has to stand above.
    if (!board || !awakeGaugeSlider)
        return;
    const std::uint32_t opened = board->GetOpenedSlotNum(), available = board->GetAvailableSlotNum();
    // 3 opened and 9 available slots give 3 / 12 = 0.25. The lower limit of 1 makes a board
    // without slots give 0 instead of dividing by zero.
    awakeGaugeSlider->SetValue(static_cast<float>(opened) / static_cast<float>(std::max(opened + available, 1u)));
}

void UIEquipmentInfoCell::ShowBonuses() {
    using Param = NorwendData::ArmorParam;
    // Row i fills auxiliaryLabels[i] and slotEnhanceLabels[i], which have five labels each. The
    // order has to match theirs, and a sixth row would need more labels.
    static constexpr std::pair<std::int32_t Param::*, float Param::*> kRows[] = {
        {&Param::vitality, &Param::vitality_rate},
        {&Param::atk, &Param::atk_rate},
        {&Param::def, &Param::def_rate},
        {&Param::matk, &Param::matk_rate},
        {&Param::mdef, &Param::mdef_rate}};
    const auto show = [](Label& label, float value) {
        constexpr double kPlaces = 1e5;  // what comes of rates is hardly ever exact
        // Rounds to five places and then cuts to a whole number. 28.999998 becomes 29, where a
        // plain cast would give 28, while 28.7 still becomes 28.
        const int shown = static_cast<int>(std::nearbyint(double{value} * kPlaces) / kPlaces);
        // Tests the rounded number, so a bonus of 0.4 hides its label rather than showing a zero.
        UIUtility::SetActive(label, shown != 0);
        label.text = FormatText(TextOf("DIC_EQUIP_CELL_AUXILIARY_ADD_PARAM_FORMAT"), shown);
    };
    const auto& data = OrEmpty(equipInfo_->Data);
    const float rate = EquipmentSlotEnhanceTableHelper::GetEnhanceRate(
        data.equipBaseCharacterCode, static_cast<std::uint32_t>(data.equipSlot), equipInfo_->EnhanceLevel);
    // A piece without a board gets an empty Param, which spares the loop a case of its own.
    const Param runes = equipInfo_->equipmentBoardInfo ? equipInfo_->equipmentBoardInfo->armorParam : Param();
    for (std::size_t i = 0; i < std::size(kRows); ++i) {
        const auto [stat, statRate] = kRows[i];
        // An auxiliary stat of 200 with a rune rate of 0.05 shows 10. The next line multiplies the
        // base stat by the slot's rate in the same way.
        show(auxiliaryLabels[i], static_cast<float>(equipInfo_->AuxiliaryArmorsParam.*stat) * runes.*statRate);
        show(slotEnhanceLabels[i], static_cast<float>(equipInfo_->BaseArmorParam.*stat) * rate);
    }
}

// ---- Buttons

void UIEquipmentInfoCell::SetButtonActive(bool active) {
    UIUtility::SetActive(changeEquipmentButton, active);
    UIUtility::SetActive(strengthenEquipmenButton, active);
    // Kept because OnShown calls ShowTrainingButton too and must not bring the button back while
    // the cell is only looked at. It has to be set before the call below, which reads it.
    isOperated_ = active;
    ShowTrainingButton();
}
void UIEquipmentInfoCell::ShowTrainingButton() {
    UIUtility::SetActive(trainingButton, isOperated_ && IsTrainingAvailable());
}
// The facility is there, or the player could have it by now.
bool UIEquipmentInfoCell::IsTrainingAvailable() {
    using Type = Norwend::Network::mission_protocol::enum_norwendfacility_effect_type;
    if (NorwendFacilityInstallModel::Get().Granted().EquipmentLimitBreak ||
        NorwendFacilityInstallModel::HasFacility(Type::weapon_training))
        return true;
    const auto self = TheField::Self();
    const auto facility = NorwendFacilityTableHelper::GetItem(EquipmentTrainingFacilityID);
    // A player level equal to the facility's is enough: with 12 asked for, 12 shows the button and
    // 11 does not. Without a player or an entry for the facility it stays hidden.
    return self && facility && self->NorwendLevel >= facility->evolitionUnlockNorwendLevel;
}

void UIEquipmentInfoCell::OnClickChangeEquipment() {
    // Without a listener nothing would come of the touch, so the cell is not marked as selected
    // either.
    if (!onTapChangeEquipment)
        return;
    UIEquipCell::OnClickChangeEquipment();
    // Shown last, so that a ResetFilter during the call above cannot take it away again.
    UIUtility::SetActive(selectFilter, true);
}
void UIEquipmentInfoCell::BlockFilterOn() {
    // Trades one filter for the other, so that a cell selected before does not show both.
    UIUtility::SetActive(selectFilter, false);
    UIUtility::SetActive(blockFilter, true);
}
void UIEquipmentInfoCell::ResetFilter() {
    UIUtility::SetActive(selectFilter, false);
    UIUtility::SetActive(blockFilter, false);
}

void UIEquipmentInfoCell::OnClickEquipmentBoard() {
    if (!IsEnhancementInstalled())
        return CommonDialogManager::Open_Ok(TextOf("DIC_EQUIP_CLICK_EQUIPMENT_BOARD_DIALOG"));
    // Called only once the facility is known to be there, and before the window is made. It is
    // called without a test, so the owner has to set it.
    onTapStrengthenEquipment();
    // Character and piece are copied, so the window gets those of this touch even if the cell is
    // set up anew in the meantime.
    WindowManager::CreateAndOpen<EquipmentEnhanceSelectWindow>(
        [character = characterInfo_, equipment = equipInfo_](EquipmentEnhanceSelectWindow& window) {
            window.Setup(character, equipment);
        });
}

void UIEquipmentInfoCell::OnClickTrainingButton() {
    const auto characters = WindowManager::GetActiveCharacterWindow();
    // Empty when no character window is active. Both ways out below carry a copy, so that the
    // storage or the shop can lead back.
    const Callback<> comeBack = characters ? characters->TakeWayBack() : nullptr;
    // Hands over the way back first and only then moves on from the character window. toShop keeps
    // the same order.
    const auto toStorage = [comeBack] {
        UIInventoryWindowBase::LeadBackBy(comeBack);
        WayBack::GoOn(WindowIndex::CharacterWindow);
    };
    const auto toShop = [comeBack] {
        WindowManager::PerformedToWindow<UIShopWindow>([comeBack](UIShopWindow& shop) { shop.LeadBackBy(comeBack); });
        WayBack::GoOn(WindowIndex::CharacterWindow);
    };
    // Reads characterInfo_ and slot_ from the cell when it runs, not when the button is touched,
    // and then copies them for the window.
    const auto open = [this] {
        WindowManager::CreateAndOpen<UIEquipmentLimitBreakWindow>(
            [character = characterInfo_, slot = slot_](UIEquipmentLimitBreakWindow& window) {
                window.Setup(character, static_cast<UIEquipmentLimitBreakWindow::EquipmentTabType>(slot), true);
            },
            WindowIndex::CharacterWindow);
    };
    // Offers three ways on: the training window, the storage and the shop. Which of them is taken
    // is decided in there, by the state of the facility.
    CommonDialogManager::CheckInstalledNorwendFacility(EquipmentTrainingFacilityID, {this, open}, {this, toStorage},
                                                       {this, toShop}, {});
}
