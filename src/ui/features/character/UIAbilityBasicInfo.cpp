/*
 * Fills one line with the name and value of a status, choosing its colour and an optional extra
 * value. The overloads that take an item work out the texts and end in the one that takes strings,
 * which alone writes the labels. The variant with a next value builds on that same one.
 */
#include "UIAbilityBasicInfo.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/TextOf.h"
#include "models/character/CharacterInventoryInfo.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Zoz;

COMPONENT(UIAbilityBasicInfo);
COMPONENT(UIAbilityDiffInfo);

void UIAbilityBasicInfo::SetUp(const std::string& label, const std::string& value, const std::string& extendValue,
                               bool isLimitColor) {
    labelText->text = label;
    valueText->text = value;
    valueText->color = isLimitColor ? limitTextColor : normalTextColor;
    UIUtility::SetLabelText(extendValueText, extendValue);
    UIUtility::SetActive(extendValueText, !extendValue.empty());
    // Each filling takes the maximum mark away again, so SetWidgetAtMaxStat has to be called after
    // SetUp, not before.
    SetWidgetAtMaxStat(false);
}
void UIAbilityBasicInfo::SetWidgetAtMaxStat(bool isAtMaximum) {
    UIUtility::SetActive(activateWidgetAtMaxStat, isAtMaximum);
}

void UIAbilityBasicInfo::SetUp(Item item, const Character& characterInfo) {
    const auto parameters = characterInfo.AnimaEnhanceInvokedParameterInfo();  // null for an unknown level
    SetUp(item, characterInfo, parameters ? *parameters : Parameters());
}

void UIAbilityBasicInfo::SetUp(Item item, const Character& characterInfo, const Parameters& parameter,
                               bool isUseLimit) {
    const std::string name = CharacterStatsExtensions::ToDisplayName(item);
    // These two come from equipment alone: pieces with 3 and 5 give 8, shown as a percentage. The
    // given parameters and the limit flag play no part here.
    if (item == Item::DamageIncrease || item == Item::DamageDecrease) {
        int sum = 0;
        for (const auto& equipment : characterInfo.EquipmentInventoryInfos())
            sum += CharacterStatsExtensions::ToValue(item, equipment->NowArmorParam);
        return SetUp(name, FormatText(TextOf("DIC_CMN_PERCENT_FORMAT1"), sum));
    }
    const auto shown = isUseLimit ? CharacterStatsExtensions::LimitToDisplayValue(item, characterInfo, parameter)
                                  : CharacterStatsExtensions::DisplayStats{
                                        CharacterStatsExtensions::ToDisplayValue(item, characterInfo, parameter)};
    // The individual value is shown only above 0; otherwise the empty text hides its label.
    const int own = CharacterStatsExtensions::ToIndividualValue(item, characterInfo);
    SetUp(name, shown.displayText, own > 0 ? FormatText(TextOf("DIC_PARAM_INDIVIDUAL_FORMAT"), own) : "",
          shown.isLimit);
}

void UIAbilityDiffInfo::SetUp(const std::string& label, const std::string& value, const std::string& nextValue) {
    // No extra value is passed on, so that label stays hidden and the value keeps its normal
    // colour.
    UIAbilityBasicInfo::SetUp(label, value);
    nextValueText->text = nextValue;
}
