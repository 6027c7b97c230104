/*
 * Compares a card before and after it gained experience: levels, maximum levels and parameters
 * side by side.
 */
#include "UICardLevelUpResultDialog.h"

#include "UICardListCell.h"
#include "UICardParameters.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UICardLevelUpResultDialog);

void UICardLevelUpResultDialog::Create(const Card& before, const Card& after) {
    // Both cards are captured by copy, since the caller's own may be gone when the window is set
    // up.
    WindowManager::CreateAndOpen<UICardLevelUpResultDialog>(
        [before, after](UICardLevelUpResultDialog& dialog) { dialog.SetUp(before, after); });
}

void UICardLevelUpResultDialog::SetUp(const Card& cardBefore, const Card& cardAfter) {
    const std::string format = Norwend::Zoz::TextOf("DIC_CMN_MAX_FORMAT");
    // The cell wants a shared card, so it gets a clone of its own.
    cardCell->SetUp(cardAfter.Clone());
    beforeLevelLabel->text = std::to_string(cardBefore.Level());
    beforeMaxLevelLabel->text = FormatText(format, cardBefore.MaxLevel());
    afterLevelLabel->text = std::to_string(cardAfter.Level());
    afterMaxLevelLabel->text = FormatText(format, cardAfter.MaxLevel());
    // Experience alone, without a new level, keeps the normal colour.
    afterLevelLabel->color = cardBefore.Level() < cardAfter.Level() ? changedColor : normalColor;
    before->Show(cardBefore);
    // The earlier card goes along to be compared with.
    after->Show(cardAfter, cardBefore);
}
