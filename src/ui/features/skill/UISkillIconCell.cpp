/*
 * Draws a skill's icon, level, lock filter and enhancement mark from one SkillContainer, with
 * SetEnhancedIcon as the last step of SetUp or on its own for the mark alone.
 */
#include "UISkillIconCell.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "masterdata/PassiveSkillData.h"
#include "masterdata/SkillData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Skills.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Zoz;

COMPONENT(UISkillIconCell);

void UISkillIconCell::SetUp(const SkillContainer& skill, bool locked, bool hideLevel) {
    UIUtility::SetActive(skillLevelLabel, !hideLevel);
    // Active and passive skills have separate tables, and passive codes are 32 bits wide. A code
    // without a row gives the icon of an empty record.
    const auto icon =
        skill.activeSkill
            ? OrEmpty(SkillTableHelper::GetSkillData(skill.code)).icon
            : OrEmpty(PassiveSkillTableHelper::GetPassiveSkillData(static_cast<std::uint32_t>(skill.code))).icon;
    skillIcon->Set(icon);
    UIUtility::SetLabelText(skillLevelLabel,
                            FormatText(TextOf("DIC_PARAM_LEVEL_FORMAT"), SkillCode::LevelOf(skill.code)));
    UIUtility::SetActive(LockedFilter, locked);
    SetEnhancedIcon(skill);
}

void UISkillIconCell::SetEnhancedIcon(const SkillContainer& skill) {
    const bool isEnhanced = skill.animaEnhancedTimes > 0;
    UIUtility::SetActive(enhancedIcon, isEnhanced);
    UIUtility::SetActive(enhancedTimesLabel, isEnhanced);
    // A normal skill has activeSkill set as well, so normalSkill must be tested first, or it would
    // get the active skill's picture.
    UIUtility::SetSprite(enhancedIcon, !isEnhanced         ? ""
                                       : skill.normalSkill ? "skillicon_normal"
                                       : skill.activeSkill ? "skillicon_active"
                                                           : "skillicon_passive");
    UIUtility::SetLabelText(enhancedTimesLabel, skill.animaEnhancedTimes);
}
