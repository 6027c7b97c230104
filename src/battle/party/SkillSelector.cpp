/*
 * Draws a skill at random by walking through the probabilities and taking each off the drawn
 * number.
 */
#include "SkillSelector.h"

#include "engine/Random.h"

ProbabilityTableSkillSelector::ProbabilityTableSkillSelector(std::vector<float> probabilities, Skills skills)
    : probabilities_(std::move(probabilities)), skills_(std::move(skills)) {}

Ptr<const NorwendData::SkillData> ProbabilityTableSkillSelector::SelectSkill(float /*enemySqrDist*/) const {
    if (skills_.empty())
        return nullptr;
    float chance = Random::Value();
    std::size_t index = 0;
    // With 0.3 and 0.5, a draw of 0.6 leaves 0.3 after the first and stops at index 1.
    while (index < probabilities_.size() && chance > probabilities_[index])
        chance -= probabilities_[index++];
    return skills_[index < skills_.size() ? index : 0];
}
