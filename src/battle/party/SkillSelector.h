#pragma once
#include <vector>

#include "engine/Ptr.h"
#include "masterdata/Forward.h"

namespace NorwendData {
struct SkillData;
}

// Chooses what somebody does next.
class SkillSelectorBase {
public:
    virtual ~SkillSelectorBase() = default;
    virtual Ptr<const NorwendData::SkillData> SelectSkill(float enemySqrDist) const = 0;  // null: nothing
};

// By chance, whoever is near. What the probabilities leave over is the first skill's.
class ProbabilityTableSkillSelector : public SkillSelectorBase {
public:
    using Skills = std::vector<Ptr<const NorwendData::SkillData>>;
    ProbabilityTableSkillSelector(std::vector<float> probabilities, Skills skills);
    Ptr<const NorwendData::SkillData> SelectSkill(float enemySqrDist) const override;

private:
    const std::vector<float> probabilities_;
    const Skills skills_;
};
