/*
 * Sets a passive skill and the level after it side by side in one window. Setup finds the next
 * level through evolutionCode and runs both descriptions through the same SkillDescription before
 * they reach their labels.
 */
#include "UILookSkillUpgradeDiffWindow.h"

#include "SkillCategoryIcon.h"
#include "SkillDescription.h"
#include "UISkillIconCell.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/TextFormat.h"
#include "masterdata/PassiveSkillData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Skills.h"

using namespace Norwend::Zoz;

COMPONENT(UILookSkillUpgradeDiffWindow);

void UILookSkillUpgradeDiffWindow::Setup(Ptr<const NorwendData::PassiveSkillData> skillData,
                                         const SkillContainer& skillContainer) {
    const auto& skill = OrEmpty(skillData);
    // Copied because the code is replaced by that of the skill on display, while the caller's
    // container has to stay as it is.
    SkillContainer shown = skillContainer;
    shown.code = skill.code;
    skillNameLabel->text = skill.name.Str();
    skillIcon->SetUp(shown);
    categoryIcon->SetUp(SkillCategoryIcon::SkillCategory::Passive);
    const auto level = PassiveSkillTableHelper::GetSkillLevel(skill);
    currentLevelLabel->text = FormatText(TextOf("DIC_PARAM_LEVEL_FORMAT"), level);
    // Counted up from the current level, not read from the evolved row, so 3 is followed by 4.
    nextLevelLabel->text = FormatText(TextOf("DIC_PARAM_LEVEL_FORMAT"), level + 1);
    const auto& next = OrEmpty(PassiveSkillTableHelper::GetPassiveSkillData(skill.evolutionCode));
    SkillDescription description;
    currentPassiveSkillInfoLabel->text = description.AnalysisDescription(skill.description.Str());
    nextPassvieSkillInfoLabel->text = description.AnalysisDescription(next.description.Str());
    if (scrollView)
        scrollView->ResetPosition();
}
