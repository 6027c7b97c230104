/*
 * Fills the window that lists the total effects of accessory abilities against their limits.
 * Create opens it and passes the totals to Setup, which shows a cell for each.
 */
#include "UIAccessoryAbilityLimitConfirmationWindow.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIAccessoryAbilityLimitListCell);
COMPONENT(UIAccessoryAbilityLimitConfirmationWindow);

void UIAccessoryAbilityLimitListCell::Setup(const Norwend::Models::AccessoryAbilityTotalEffectModel& total) {
    nameLabel->text = total.AbilityName();
    ratioLabel->text =
        FormatText(Norwend::Zoz::TextOf("DIC_ACCESSORIES_ABILITY_LIMIT_PERCENTAGE"), total.Value, total.LimitValue());
    // Set both ways, so a cell that is filled again doesn't keep an old mark.
    UIUtility::SetActive(overLimitSymbol, total.IsOverLimit());
}

void UIAccessoryAbilityLimitConfirmationWindow::Create(const Totals& totalEffectModels) {
    // The totals are captured by value, so the caller's list needn't outlive this call.
    WindowManager::CreateAndOpen<UIAccessoryAbilityLimitConfirmationWindow>(
        [=](UIAccessoryAbilityLimitConfirmationWindow& window) { window.Setup(totalEffectModels); });
}
void UIAccessoryAbilityLimitConfirmationWindow::Setup(const Totals& totalEffectModels) {
    cells_.Show(table, cellTemplate, totalEffectModels,
                [](UIAccessoryAbilityLimitListCell& cell, const auto& total) { cell.Setup(total); });
    // After the cells, so that the list starts from its full content.
    scrollView->ResetPosition();
}
