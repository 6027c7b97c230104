/*
 * Switches the objects that show a tab as selected or disabled. SetIsDisabled picks its filter by
 * the stored isSelected, so SetIsSelected has to be called first.
 */
#include "UIWindowContentTabController.h"

#include "engine/ComponentType.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIWindowContentTabController);

void UIWindowContentTabController::SetIsSelected(bool selected) {
    isSelected = selected;
    UIUtility::SetActive(selectedRootObj, selected);
}
void UIWindowContentTabController::SetIsDisabled(bool disabled) {
    UIUtility::EnableButton(GetObject().Find<Button>(), !disabled, false);
    UIUtility::SetActive(selectedDisableFilterRootObj, disabled && isSelected);
    UIUtility::SetActive(defaultDisableFilterRootObj, disabled && !isSelected);
}
