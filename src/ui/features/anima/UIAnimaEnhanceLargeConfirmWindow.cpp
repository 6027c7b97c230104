/*
 * Adds to the small confirmation a skill that the player picks himself. Setup lets the base fill
 * the window and then clears the skill it preselected, and OnSelectSkill later receives the choice
 * from the selection window. Each change of the skill runs the base's check again, so message and
 * price follow it.
 */
#include "UIAnimaEnhanceLargeConfirmWindow.h"

#include "UIAnimaEnhanceSelectSkillWindow.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/AnimaEnhanceData.h"
#include "masterdata/PassiveSkillData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Skills.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIAnimaEnhanceLargeConfirmWindow);

using Norwend::Zoz::PassiveSkillTableHelper;
using Norwend::Zoz::TextOf;

void UIAnimaEnhanceLargeConfirmWindow::Setup(const Model::Character& characterInventory,
                                             const CheckPoints& checkPointDatas, const OnConfirm& onConfirmCallBack) {
    // Has to come first: it stores the character and checkpoints that the next two calls read, and
    // it preselects a skill that OnSelectSkill(0) then takes back.
    UIAnimaEnhanceSmallConfirmWindow::Setup(characterInventory, checkPointDatas, onConfirmCallBack);
    UIUtility::SetActive(enhancedValueContainer, HasSmallOnes());
    OnSelectSkill(0);
}
void UIAnimaEnhanceLargeConfirmWindow::OnSelectSkill(std::uint32_t skillCode) {
    selectedSkillCode_ = skillCode;
    UIUtility::SetActive(blankRoot, !skillCode);
    UIUtility::SetActive(selectedRoot, skillCode != 0);
    // Where no skill is found, icon and label are left as they were.
    if (const auto skill = PassiveSkillTableHelper::GetPassiveSkillData(skillCode)) {
        selectedIcon->Set(skill->icon);
        selectedLabel->text = Model::GetAnimaEnhanceSkillName(character_.get(), skill);
    }
    CheckCanBeOpened();
}
void UIAnimaEnhanceLargeConfirmWindow::OnClickSelectSkill() {
    // The choice is for the last checkpoint, so the list must not be empty. The 0 means that no
    // skill is left out as the current one.
    UIAnimaEnhanceSelectSkillWindow::OpenFor(character_, checkPointDatas_.back()->skillGroupId, 0,
                                             {this, &UIAnimaEnhanceLargeConfirmWindow::OnSelectSkill});
}
std::string UIAnimaEnhanceLargeConfirmWindow::NormalMessage() const {
    return TextOf(checkPointDatas_.size() == 1 ? "DIC_ANIMAENHANCE_LARGE_CONFIRM_MESSEGE"
                                               : "DIC_ANIMAENHANCE_LARGE_CONFIRM_MESSEGE2");
}
