#include "UIAbilityBasicInfo.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "models/character/CharacterInventoryInfo.h"

using Norwend::Zoz::CharacterStatsExtensions;

COMPONENT(UIAbilityBasicInfo);

void UIAbilityBasicInfo::Show(CharacterStats::AbilityItems index, const std::string& value) {
    nameLabel->text = CharacterStatsExtensions::ToDisplayName(index);
    valueLabel->text = value;
}

void UIAbilityBasicInfo::SetUp(CharacterStats::AbilityItems index, const Character& characterInfo) {
    const auto parameters = characterInfo.AnimaEnhanceInvokedParameterInfo();  // null for an unknown level
    Show(index, CharacterStatsExtensions::ToDisplayValue(
                    index, characterInfo, parameters ? *parameters : Norwend::Models::CharacterParameterInfo()));
}

void UIAbilityBasicInfo::SetUpParameterLimit(CharacterStats::AbilityItems index, const Character& characterInfo,
                                             const Norwend::Models::CharacterParameterInfo& limitParameter) {
    Show(index, CharacterStatsExtensions::LimitToDisplayValue(index, characterInfo, limitParameter).displayText);
}
