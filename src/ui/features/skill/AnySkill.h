#pragma once
#include <map>

#include "SkillContainer.h"
#include "masterdata/Rows.h"

// An active or a passive skill: one of the two rows is set, or none.
struct AnySkill {
    static constexpr std::uint32_t kMaxActiveLevel = 5;
    Ptr<const NorwendData::SkillData> active;
    Ptr<const NorwendData::PassiveSkillData> passive;

    static AnySkill Of(const SkillContainer& skill);
    explicit operator bool() const { return active || passive; }
    std::string Name() const;
    std::uint64_t Code() const;
    std::uint32_t Level() const { return static_cast<std::uint32_t>(Code() % 10); }
    std::uint32_t MaxLevel() const;
    bool IsAtMaximum() const;
    NorwendData::List<std::uint32_t> EvolutionCostCodes() const;  // the ways to pay for the next level; 0: none
    AnySkill At(std::uint64_t code) const;                        // another one of the same kind
    AnySkill Enhanced(std::uint32_t times) const;                 // so many evolutions later; none beyond the last
    AnySkill CounterAttack() const;                               // of a passive skill that strikes back
};

// One way to pay for the levels of a skill.
struct EvolutionCostInfo {
    struct Cost {
        std::uint64_t itemCode = 0, count = 0;
    };
    std::size_t GroupIndex = 0;                                                       // among the codes of each level
    std::map<std::uint32_t, NorwendData::List<NorwendData::EvolutionCostData>> Dict;  // by the level that is left

    std::vector<Cost> GetEvolutionCostItems(std::uint32_t srcLevel, std::uint32_t destLevel) const;  // each item once
    static std::vector<EvolutionCostInfo> Of(const AnySkill& skill);  // from its level on
};
