/*
 * Explains a condition by icon, name and description and, where its stack data asks for it, by a
 * table of rates for each stack level. The window picks out the rates that are in use and numbers
 * them, while each cell only turns its pair of numbers into text.
 */
#include "UISkillConditionDetailWindow.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "masterdata/ConditionEffectData.h"
#include "masterdata/ConditionStackData.h"
#include "masterdata/IconData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Skills.h"
#include "ui/widgets/ConditionIcons.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Zoz;

COMPONENT(UISkillConditionDetailCell);
COMPONENT(UISkillConditionDetailWindow);

void UISkillConditionDetailCell::Setup(std::size_t level, std::uint32_t rate) {
    stackLevelLabel->text = std::to_string(level);
    stackRateLabel->text = FormatText(TextOf("DIC_CMN_FORMAT_PERCENTAGE"), rate);
}

void UISkillConditionDetailWindow::Setup(const NorwendData::ConditionEffectData& conditionEffectData) {
    conditionEffectIcon->Set(OrEmpty(conditionEffectData.icon));
    conditionEffectNameLabel->text = conditionEffectData.name.Str();
    conditionEffectDescriptionLabel->text = conditionEffectData.description.Str();

    const auto& stack = OrEmpty(ConditionTableHelper::GetConditionStackData(conditionEffectData.code));
    UIUtility::SetActive(scrollView, stack.isDisplay);
    if (!stack.isDisplay)
        return;
    // The first 0 ends the list: 10, 20, 30, 0, 0 gives three levels. If there is no 0, all rates
    // are kept.
    const std::vector rates(stack.rates.begin(), std::find(stack.rates.begin(), stack.rates.end(), 0u));
    // Raised before each cell is filled, so the first rate gets level 1.
    std::size_t level = 0;
    levels_.Show(table, cellTemplate, rates,
                 [&](UISkillConditionDetailCell& cell, std::uint32_t rate) { cell.Setup(++level, rate); });
    scrollView->ResetPosition();
}
