/*
 * Shows a character's stamina with the items that restore it, and lets the bar rise when some has
 * been restored. Setup copies the stamina and redraws everything; OnFrame then looks at it about
 * once a second. When the inventory or the character changes, Recover is started and Setup called
 * with the new state. While isRecovering is set, Recover alone moves the bar, and the other paths
 * update just the texts and rows.
 */
#include "UIStaminaRecoveryWindow.h"

#include <algorithm>

#include "UICharacterStaminaView.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Slider.h"
#include "engine/Time.h"
#include "masterdata/TextOf.h"
#include "protocol/enum_stackeditem_effect_type.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Zoz;
using Effect = Norwend::Network::mission_protocol::enum_stackeditem_effect_type;

COMPONENT(UIStaminaRecoveryWindow);

void UIStaminaRecoveryWindow::OnWake() {
    if (staminaValueLabel)
        staminaValueColor = staminaValueLabel->color;
}
void UIStaminaRecoveryWindow::OnShown() {
    // If the flag were still set from before, OnFrame would return at once and no update could
    // start a new rise.
    isRecovering = false;
    Follow(Model::Get().OnUpdateStackItemInventoryInfo, &UIStaminaRecoveryWindow::UpdateStackItemCount);
    Follow(Model::Get().OnUpdateCharacterInventoryInfo, &UIStaminaRecoveryWindow::OnUpdateCharacterInventoryInfo);
}
void UIStaminaRecoveryWindow::OnHidden() {
    UIUtility::DeleteObjects(recoverySelectCells);
}

void UIStaminaRecoveryWindow::Setup(const Shared<Character>& characterInfo) {
    // An empty value equals no number, so the redraw below can't be skipped, even if the new
    // character has the same stamina as the last.
    lastUpdateStaminaValue.reset();
    targetSerial = characterInfo->Serial;
    charaStamina = characterInfo->Stamina;
    UIUtility::SetLabelText(staminaValueMaxLabel, charaStamina.Max());
    UpdateProgressBar();
    staminaRecoveryCountLabel->text = charaStamina.IsRecoverable()
                                          ? FormatText(TextOf("DIC_RECOVERY_STAMINA_COUNT_FORMAT"),
                                                       charaStamina.RecoveryCountLimit() - charaStamina.RecoveryCount())
                                          : TextOf("DIC_RECOVERY_STAMINA_COUNT_LIMIT");
    characterIcon->Setup(*characterInfo->Data);
    ShowRows();
}

void UIStaminaRecoveryWindow::ShowRows() {
    const std::uint32_t limit = charaStamina.RecoveryCountLimit();
    // Limited before the subtraction, as the numbers are unsigned: with a limit of 3 and a count
    // of 5, 0 tries are left instead of a huge number.
    UIRecoveryItemSelectCell::ShowRows(recoverySelectCells, *recoveryItemsTable, recoveryItemSelectCell,
                                       Effect::stamina_recovery, limit - std::min(limit, charaStamina.RecoveryCount()),
                                       targetSerial);
}

// ---- The stamina

void UIStaminaRecoveryWindow::OnFrame() {
    if (isRecovering || !targetSerial)
        return;
    timeleft -= Time::Delta();
    if (timeleft <= 0) {
        timeleft = 1;
        UpdateProgressBar();
    }
}

void UIStaminaRecoveryWindow::UpdateProgressBar() {
    // Stands before the early return, because the time runs on while the value stays the same.
    UIUtility::SetLabelText(staminaRecoveryTime, UICharacterStaminaView::TimeText(charaStamina.RestInterval()));
    UIUtility::SetActive(staminaRecoveryTime, !charaStamina.IsMax());
    const std::uint32_t now = charaStamina.Now();
    if (std::exchange(lastUpdateStaminaValue, now) == now)
        return;
    const bool isMore = now > charaStamina.Max();
    UIUtility::SetActive(moreThanFull, isMore && !isRecovering);  // it would hide how the bar rises
    UIUtility::SetLabelColor(staminaValueLabel, isMore ? staminaValueOverflowColor : staminaValueColor);
    UIUtility::SetLabelText(staminaValueLabel, now);
    for (const auto& cell : recoverySelectCells)
        cell->UpdateStoneButton();
    if (!isRecovering)
        ShowBars(charaStamina.NormalizedStamina());
}

// The bars end at 1, so a stamina of 150 out of 100 looks full; the colour of the number tells the
// rest.
void UIStaminaRecoveryWindow::ShowBars(float value) {
    UIUtility::SetActive(staminaBarAnim, !charaStamina.IsMax());
    for (const auto* bar : {&staminaBar, &staminaBarAnim})
        UIUtility::SetProgressBarValue(*bar, std::min(value, 1.0f));
}

// From what the bar shows to what the character has then.
Routine UIStaminaRecoveryWindow::Recover() {
    isRecovering = true;
    float shown = staminaBar ? staminaBar->Value() : 1;
    co_await NextFrame();
    // The goal is read again in each pass, so a second recovery during the rise just moves it
    // further. From 0.4 to 0.7 at 0.02 a frame takes about 15 frames. Without a bar, shown starts
    // at 1 and the loop is skipped.
    for (; shown < std::min(charaStamina.NormalizedStamina(), 1.0f); shown += recoveryPerformanceSpeed) {
        ShowBars(shown);
        co_await NextFrame();
    }
    isRecovering = false;
    // Forces a full redraw, which sets the bar to its exact end and shows moreThanFull if it
    // applies.
    lastUpdateStaminaValue.reset();
    UpdateProgressBar();
}

void UIStaminaRecoveryWindow::UpdateStackItemCount() {
    // Recover goes before Setup: it notes where the bar stands and raises isRecovering, so that
    // Setup doesn't move the bar to its end at once.
    if (!isRecovering)
        Start(Recover());
    if (const auto character = Model::Get().GetCharacterFromSerial(targetSerial))
        Setup(character);
}

void UIStaminaRecoveryWindow::OnUpdateCharacterInventoryInfo(const Model::Characters&, const Characters& changed) {
    for (const auto& character : changed)
        if (character->Serial == targetSerial) {
            if (!isRecovering)
                Start(Recover());
            return Setup(character);
        }
}
