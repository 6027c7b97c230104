/*
 * Shows the player's mana and lists what can restore it. Open fills the window once, and events
 * keep it current: a change of stacked items rebuilds the rows alone, while a change of the
 * Norwend or its mana goes through UpdateMana. That takes one reading of the mana for both the
 * time and the bars, then rebuilds the rows.
 */
#include "UIManaRecoveryWindow.h"

#include <algorithm>

#include "ManaDisplay.h"
#include "UIManaRecoverySelectCell.h"
#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Slider.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldNorwends.h"
#include "masterdata/DataUtility.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Norwend.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "protocol/enum_item_code_token.h"
#include "protocol/enum_stackeditem_effect_type.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend::Zoz;
using namespace Norwend::Network::mission_protocol;

COMPONENT(UIManaRecoveryWindow);

void UIManaRecoveryWindow::OnWake() {
    // Taken before UpdateProgressBar first recolours the label. Read later, it could be the
    // overflow colour, and the label would never change back.
    manaValueColor = manaValueLabel->color;
}
void UIManaRecoveryWindow::OnShown() {
    Follow(Model::Get().OnUpdateStackItemInventoryInfo, &UIManaRecoveryWindow::UpdateStackItemCount);
    // Without a field there are no mana events to follow, and only the stacked items still cause
    // updates.
    if (const auto field = FieldManager::GetInstance()) {
        Follow(field->Norwends->NotifyUpdateSelfNorwend, &UIManaRecoveryWindow::OnNotifyUpdateSelfNorwend);
        Follow(field->Norwends->NotifyUpdateNorwendMana, &UIManaRecoveryWindow::OnNotifyUpdateNorwendMana);
    }
}
void UIManaRecoveryWindow::Open() {
    WindowBase::Open();
    Initialization();
}
void UIManaRecoveryWindow::OnHidden() {
    // The rows are made at run time, so they go when the window hides; the next Open builds them
    // again through UpdateMana.
    UIUtility::DeleteObjects(manaRecoverySelectCells);
}

void UIManaRecoveryWindow::Initialization() {
    // The facility's icon comes first and the mana item's is the fallback. If neither row is
    // found, the icon is left as it was.
    if (const auto facility = NorwendFacilityTableHelper::GetItem(GameSettingsHelper::ManaRecoveryIconItemCode()))
        icon->Setup(*facility);
    else if (const auto mana =
                 StackedItemTableHelper::GetStackItem(DataUtility::TokenToCode(enum_item_code_token::mana)))
        icon->Setup(*mana);
    UpdateMana();
}

// The server counts the recoveries, so each of its answers says anew how many are left.
void UIManaRecoveryWindow::ShowRows() {
    UIRecoveryItemSelectCell::ShowRows(manaRecoverySelectCells, *stackItemTable, uiManaRecoverySelectCell,
                                       enum_stackeditem_effect_type::mana_recovery,
                                       UIManaRecoverySelectCell::RecoveriesLeft(), 0);
}

void UIManaRecoveryWindow::UpdateMana() {
    const Mana mana = SelfMana();
    UpdateRecoveryTime(mana);
    UpdateProgressBar(mana);
    ShowRows();
}

// Only a facility brings mana back by itself.
void UIManaRecoveryWindow::UpdateRecoveryTime(const Mana& mana) {
    const bool isRecovering = Norwend::Models::NorwendFacilityInstallModel::Get().ManaCollectionPerHour() != 0;
    manaRecoveryTimeTitle->text =
        TextOf(isRecovering ? "DIC_NORWEND_MENU_MANA_RECOVERY_INFO" : "DIC_NORWEND_MENU_MANA_RECOVERY_NONE");
    manaRecoveryTime->text = isRecovering ? TimeUntilFull(mana) : "";
    UIUtility::SetActive(manaRecoveryTimeTitle, !mana.IsMax());
    const std::uint32_t left = UIManaRecoverySelectCell::RecoveriesLeft();
    // Three cases: nothing without a recovering facility, the number while some are left, and the
    // limit text at 0.
    manaRecoveryCountLabel->text = !isRecovering ? ""
                                   : left        ? FormatText(TextOf("DIC_RECOVERY_MANA_COUNT_FORMAT"), left)
                                                 : TextOf("DIC_RECOVERY_MANA_COUNT_LIMIT");
}

void UIManaRecoveryWindow::UpdateProgressBar(const Mana& mana) {
    const std::uint32_t now = mana.Now(), most = mana.Max();
    manaValueLabel->text = AmountText(now);
    // Mana can exceed its maximum: 120 of 100 takes the overflow colour, while exactly 100 keeps
    // the label's own.
    manaValueLabel->color = now > most ? manaValueOverflowColor : manaValueColor;
    manaValueMaxLabel->text = AmountText(most);
    UIUtility::SetActive(manaBarAnim, !mana.IsMax());
    // Both bars get the same share. 120 of 100 is cut to 1, and a maximum of 0 gives an empty bar
    // instead of a division by zero.
    for (const auto* bar : {&manaBar, &manaBarAnim})
        UIUtility::SetProgressBarValue(*bar,
                                       most ? std::min(static_cast<float>(now) / static_cast<float>(most), 1.0f) : 0);
}
