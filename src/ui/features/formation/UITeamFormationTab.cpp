/*
 * Shows or hides the frame that marks a selected tab.
 */
#include "UITeamFormationTab.h"

#include "engine/ComponentType.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UITeamFormationTab);

void UITeamFormationTab::SetUp(bool selected) {
    UIUtility::SetActive(selectedFrame, selected);
}
