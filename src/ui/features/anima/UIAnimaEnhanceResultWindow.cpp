/*
 * Shows what differs between a character's present state and the one kept from before: replaced
 * skills first, then parameters, then limit breaks. Setup begins the list, which empties it, adds
 * the lines in that order and plays an effect over them.
 */
#include "UIAnimaEnhanceResultWindow.h"

#include <algorithm>

#include "UIAnimaEnhanceValues.h"
#include "core/constants/EffectID.h"
#include "engine/ComponentType.h"
#include "masterdata/PassiveSkillData.h"
#include "models/character/CharacterInventoryInfo.h"
#include "ui/widgets/EffectOver.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIAnimaEnhanceResultWindow);

void UIAnimaEnhanceResultWindow::OpenFor(const Shared<Character>& character) {
    WindowManager::CreateAndOpen<UIAnimaEnhanceResultWindow>(
        [character](UIAnimaEnhanceResultWindow& window) { window.Setup(*character); });
}

void UIAnimaEnhanceResultWindow::Setup(const Character& character) {
    values->Begin(character);
    const auto& current = character.GetPassiveSkillDataListAfterAnimaEnhance();
    for (const auto& before : character.PreviousPassiveSkillDataList) {
        // A skill whose code is still there gives no line. Otherwise it is paired with the current
        // skills of the same base: code 101 followed by 102 counts as a rise, 102 followed by 101
        // as a fall.
        const bool isKept =
            std::any_of(current.begin(), current.end(), [&](const auto& skill) { return skill->code == before->code; });
        for (const auto& skill : current)
            if (!isKept && skill->basePassiveSkillCode == before->basePassiveSkillCode)
                values->AddSkill(*before, *skill, before->code < skill->code);
    }
    // With false, parameters that have fallen are listed too.
    values->AddParameters(character.PreviousParameterInfo, character.AnimaEnhanceInvokedParameterInfo(), false);
    values->AddLimitBreaks(character.ExtraEquipmentLimitBreakCount - character.PreviousExtraEquipmentLimitBreakCount);
    PlayEffectOver(Norwend::EffectID::ItemSynthesisSuccessEffect, *values);
}
