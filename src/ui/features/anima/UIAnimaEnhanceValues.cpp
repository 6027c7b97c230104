/*
 * Builds the list of what a character has gained or lost, one line for each change. Begin sets the
 * head and empties the table, so it has to come before the Add methods, which append their lines
 * in the order they are called. Parameters and limit breaks share one kind of cell, and skills
 * have another that sets the old name beside the new.
 */
#include "UIAnimaEnhanceValues.h"

#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/TextFormat.h"
#include "masterdata/PassiveSkillData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Skills.h"
#include "models/character/CharacterInventoryInfo.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIAnimaEnhanceValueCell);
COMPONENT(UIAnimaEnhanceValueSkillCell);
COMPONENT(UIAnimaEnhanceValues);

using Norwend::Models::CharacterParameterInfo;
using Norwend::Zoz::TextOf;

// ---- One line

void UIAnimaEnhanceValueCell::Setup(const std::string& name, int value, int plus) {
    nameLabel->text = name;
    // A negative value means that there is none to show, and its label stays blank.
    valueLabel->text = value < 0 ? "" : AmountText(value);
    // A rise of 5 goes through the addition format, a fall of 5 is written as the negative number
    // itself, and 0 leaves the label blank.
    plusLabel->text = plus > 0 ? FormatText(TextOf("DIC_CMN_FORMAT_ADDITION"), plus) : plus < 0 ? AmountText(plus) : "";
    plusLabel->color = plus > 0 ? plusColor : minusColor;
}
void UIAnimaEnhanceValueSkillCell::Setup(const std::string& priviousName, const std::string& currentName, bool isUp) {
    priviousNameLabel->text = priviousName;
    currentNameLabel->text = currentName;
    currentNameLabel->color = arrowLabel->color = isUp ? plusColor : minusColor;
}

// ---- All of them

void UIAnimaEnhanceValues::Begin(const Norwend::Models::CharacterInventoryInfo& character) {
    // A character without Data leaves the icon as it was, but still gets his name.
    if (character.Data)
        charaIcon->SetupWithLevel(*character.Data, static_cast<int>(character.Level));
    charaNameLabel->text = character.Name;
    UIUtility::DeleteChildren(table, true);
    // Back to the start, since the old position belongs to lines that are being removed.
    scrollView->ResetPosition();
}

void UIAnimaEnhanceValues::AddParameters(const Parameters& before, const Parameters& after, bool onlyRisen) {
    // Ties each text key to a member of the parameters, so that one loop handles them all. The
    // order here is the order of the lines.
    static constexpr std::pair<const char*, std::int32_t CharacterParameterInfo::*> kValues[] = {
        {"DIC_PARAM_HP", &CharacterParameterInfo::Hp},
        {"DIC_PARAM_PHYSICS_ATTACK", &CharacterParameterInfo::PhysicsAttack},
        {"DIC_PARAM_MAGIC_ATTACK", &CharacterParameterInfo::MagicAttack},
        {"DIC_PARAM_PHYSICS_DEFENSE", &CharacterParameterInfo::PhysicsDefense},
        {"DIC_PARAM_MAGIC_DEFENSE", &CharacterParameterInfo::MagicDefense}};
    // If either side is missing there is nothing to compare, and no line is added.
    if (!before || !after)
        return;
    for (const auto& [key, value] : kValues) {
        const std::int32_t plus = (*after).*value - (*before).*value;
        // From 100 to 120 gives a line with 100 and a plus of 20. From 100 to 90 gives -10, which
        // is listed only when onlyRisen is false. An unchanged value is never listed.
        if (plus > 0 || (plus && !onlyRisen))
            UIUtility::Instantiate(table, animaEnhanceValueCell)->Setup(TextOf(key), (*before).*value, plus);
    }
}
// Where a skill keeps its name, its level tells what has changed.
void UIAnimaEnhanceValues::AddSkill(const Skill& before, const Skill& after, bool isUp) {
    // The level is that of the later skill. If both names are equal and it has level 3, the right
    // side shows level 3 instead of repeating the name.
    const auto level = Norwend::Zoz::PassiveSkillTableHelper::GetSkillLevel(after);
    const std::string became =
        before.name == after.name ? FormatText(TextOf("DIC_PARAM_LEVEL_FORMAT"), level) : after.name.Str();
    UIUtility::Instantiate(table, animaEnhanceValueSkillCell)->Setup(before.name.Str(), became, isUp);
}
void UIAnimaEnhanceValues::AddLimitBreaks(int plus) {
    // No line for 0. The -1 tells the cell to leave the value blank, so that only the change is
    // seen.
    if (plus)
        UIUtility::Instantiate(table, animaEnhanceValueCell)
            ->Setup(TextOf("DIC_EQUIP_LIMITBREAK_AWAKENING_LEVEL"), -1, plus);
}
