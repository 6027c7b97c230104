/*
 * Fills one line about a skill: a title, then either a text or a grid of condition icons.
 * UISkillParameterCell::SetUp clears the old grid and copies one icon cell for each
 * DetailIconData, which then sets its own labels. Taps are served from values kept at set-up: a
 * code for the line's callback, a condition type for an icon's window.
 */
#include "UISkillParameterCell.h"

#include "UISkillConditionDetailWindow.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Skills.h"
#include "ui/widgets/ConditionIcons.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;

COMPONENT(UISkillParameterIconGridCell);
COMPONENT(UISkillParameterCell);

// ---- A condition

void UISkillParameterIconGridCell::SetUp(const DetailIconData& iconData, bool drawButtonBackground) {
    conditionEffectType_ = drawButtonBackground ? iconData.ConditionEffectType : 0;
    iconCell->Set(iconData.Icon);
    effectTimeLabel->text =
        iconData.EffectTime ? FormatText(TextOf("DIC_SKILL_PARAM_CONDITIONTIME_FORMAT"), iconData.EffectTime) : "";
    const auto random = GameSettingsHelper::RandomReleaseConditionEffectTypeList();
    const bool isRandom = Contains(random, iconData.ConditionEffectType);
    // Types in the random list show Value, the others EffectStack, and either only above 1: a
    // stack of 3 reads "3", a stack of 1 leaves the label blank.
    effectStackLabel->text = isRandom                   ? iconData.Value > 1 ? FormatText("{0}", iconData.Value) : ""
                             : iconData.EffectStack > 1 ? std::to_string(iconData.EffectStack)
                                                        : "";
    if (background)
        background->SetEnabled(drawButtonBackground);
}

void UISkillParameterIconGridCell::OnClickIcon() {
    // A type without a row opens nothing.
    if (const auto effect = ConditionTableHelper::GetConditionEffectData(conditionEffectType_))
        WindowManager::CreateAndOpen<UISkillConditionDetailWindow>(
            [effect](UISkillConditionDetailWindow& window) { window.Setup(*effect); });
}

// ---- A line

void UISkillParameterCell::SetUp(const SkillParameterBase& parameter, bool isDrawConditionEffectButton) {
    onTap_ = parameter.OnTap;
    const auto* summons = dynamic_cast<const SkillParameterSummonsDetail*>(&parameter);
    // Zero for a line that isn't about summons; OnTapCell passes it on to the callback.
    detailCode_ = summons ? summons->DetailCode : 0;
    // Shown only where there is a callback, so that a tap doesn't call an empty one.
    UIUtility::SetActive(parameterButton, static_cast<bool>(onTap_));
    UIUtility::SetLabelText(summonTypeText, onTap_ ? parameter.SummonTypeText : "");
    UIUtility::SetSprite(parameterTitleIcon, parameter.SpriteName);
    parameterTitleLabel->text = parameter.Title;
    parameterDetailLabel->text = parameter.Detail;
    UIUtility::SetActive(parameterDetailLabel, parameter.DetailIcons.empty());
    // The cell can be set up again, so the icons of the last time go before new ones are added.
    UIUtility::DeleteChildren(parameterIconTable, true);
    DrawIcon(*parameterIconTable, parameterIconCell, parameter.DetailIcons, isDrawConditionEffectButton);
}

void UISkillParameterCell::DrawIcon(SceneObject& table, Template<UISkillParameterIconGridCell>& cell,
                                    const std::vector<DetailIconData>& icons, bool isDrawCellBackground) {
    for (const auto& icon : icons) {
        auto& copy = *UIUtility::Instantiate(table, cell);
        copy.SetUp(icon, isDrawCellBackground);
        copy.GetObject().SetActive(true);
    }
}
