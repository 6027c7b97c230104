/*
 * Changes how a page button looks, with text, frame, fading and badges each set by a call of its
 * own.
 */
#include "UITeamFormationPageButton.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UITeamFormationPageButton);

void UITeamFormationPageButton::SetButtonLabelText(const std::string& text) {
    buttonTitleLabel->text = text;
}
void UITeamFormationPageButton::SetSelected(bool isSelected) {
    UIUtility::SetActive(selectedFrame, isSelected);
}
void UITeamFormationPageButton::SetButtonDisable(bool disabled) {
    buttonTitleLabel->SetAlpha(disabled ? 0.7f : 1);
}
// With no value both comparisons are false, so neither badge is shown.
void UITeamFormationPageButton::ShowBadge(std::optional<bool> isFull) {
    UIUtility::SetActive(fullBadgeObj, isFull == true);
    UIUtility::SetActive(notFullBadgeObj, isFull == false);
}
