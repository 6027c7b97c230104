/*
 * Shows one of two buttons by whether a filter is in use. Enabling goes to both, so it still holds
 * after a swap.
 */
#include "UIFilterButton.h"

#include "UIUtility.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"

COMPONENT(UIFilterButton);

void UIFilterButton::UpdateButtonView(bool isFiltering) {
    UIUtility::SetActive(usingButton, isFiltering);
    UIUtility::SetActive(defaultButton, !isFiltering);
}
void UIFilterButton::SetActiveAll(bool active) {
    UIUtility::SetActive(usingButton, active);
    // Given true, both are active until UpdateButtonView chooses one.
    UIUtility::SetActive(defaultButton, active);
}
void UIFilterButton::SetButtonState(bool enable) {
    UIUtility::EnableButton(usingButton, enable);
    UIUtility::EnableButton(defaultButton, enable);
}
