/*
 * Sets a label's text and colour from a table that is indexed by the skill's category.
 */
#include "SkillCategoryIcon.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/TextOf.h"

COMPONENT(SkillCategoryIcon);

void SkillCategoryIcon::SetUp(SkillCategory category) {
    // The rows must stand in the order of SkillCategory, whose value is the index; a new category
    // needs its row here. Ancient shares the colour of Passive.
    const std::pair<const char*, const Setting<Color>*> kinds[] = {{nullptr, nullptr},
                                                                   {"DIC_SKILL_NORMAL", &autoSkillColor},
                                                                   {"DIC_SKILL_ACTIVE", &activeSkillColor},
                                                                   {"DIC_SKILL_PASSIVE", &passiveSkillColor},
                                                                   {"DIC_SKILL_ANCIENT", &passiveSkillColor}};
    const auto& [key, color] = kinds[static_cast<int>(category)];
    iconLabel->text = key ? Norwend::Zoz::TextOf(key) : "";
    // None empties the text but leaves the last colour in place.
    if (color)
        iconLabel->color = color->Get();
}
