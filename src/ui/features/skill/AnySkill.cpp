/*
 * Lets active and passive skills be asked the same things, and works out what their evolutions
 * cost. Of chooses the table by the container's flag; the getters then read the active row if
 * there is one and otherwise the passive one, through OrEmpty in case both are missing.
 * EvolutionCostInfo::Of walks the evolutions once for each way to pay and files the cost rows by
 * level, from which GetEvolutionCostItems adds up a span.
 */
#include "AnySkill.h"

#include <set>

#include "masterdata/AddCounted.h"
#include "masterdata/EvolutionCostData.h"
#include "masterdata/PassiveSkillData.h"
#include "masterdata/SkillData.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Skills.h"

using namespace Norwend::Zoz;

AnySkill AnySkill::Of(const SkillContainer& skill) {
    if (skill.activeSkill)
        return {SkillTableHelper::GetSkillData(skill.code), nullptr};
    return {nullptr, PassiveSkillTableHelper::GetPassiveSkillData(static_cast<std::uint32_t>(skill.code))};
}
std::string AnySkill::Name() const {
    return active ? active->name.Str() : OrEmpty(passive).name.Str();
}
std::uint64_t AnySkill::Code() const {
    return active ? active->code : OrEmpty(passive).code;
}
std::uint32_t AnySkill::MaxLevel() const {
    return active ? kMaxActiveLevel : OrEmpty(passive).maxLevel;
}
bool AnySkill::IsAtMaximum() const {
    // A passive skill without a next evolution is at its end even below its maxLevel. An active
    // one goes by the last digit of its code alone: 1234 can still rise, 1235 can't.
    return Level() >= MaxLevel() || (passive && !passive->evolutionCode);
}
NorwendData::List<std::uint32_t> AnySkill::EvolutionCostCodes() const {
    return active ? active->evolutionCostCodes : OrEmpty(passive).evolutionCostCodes;
}
AnySkill AnySkill::At(std::uint64_t code) const {
    // Without an active row the code is looked up among the passive skills, also when this one is
    // empty.
    return Of({.code = code, .activeSkill = static_cast<bool>(active)});
}
AnySkill AnySkill::Enhanced(std::uint32_t times) const {
    const auto steps = static_cast<int>(times);
    if (active)
        return {SkillTableHelper::GetEnhancedSkillData(active->code, steps), nullptr};
    return {nullptr, passive ? PassiveSkillTableHelper::GetEnhancedPassiveSkillData(passive->code, steps) : nullptr};
}
AnySkill AnySkill::CounterAttack() const {
    // The code of the counter attack stands in the passive row's value and belongs to an active
    // skill, so the result is active or empty.
    const bool strikesBack = passive && PassiveSkillTableHelper::IsCounterSkill(passive->effectType);
    return {strikesBack ? SkillTableHelper::GetSkillData(PassiveSkillTableHelper::CodeInValue(*passive)) : nullptr,
            nullptr};
}

std::vector<EvolutionCostInfo::Cost> EvolutionCostInfo::GetEvolutionCostItems(std::uint32_t srcLevel,
                                                                              std::uint32_t destLevel) const {
    std::vector<Cost> costs;
    for (const auto& [level, rows] : Dict) {
        // Costs are filed under the level that is left, so destLevel itself is not paid for: from
        // 2 to 4 takes the rows of 2 and 3.
        if (level < srcLevel || level >= destLevel)
            continue;
        for (const auto& row : rows)
            AddCounted(costs, {row.itemCode, row.count}, &Cost::itemCode);
    }
    return costs;
}

// An evolution that leads back ends there.
std::vector<EvolutionCostInfo> EvolutionCostInfo::Of(const AnySkill& skill) {
    std::vector<EvolutionCostInfo> groups;
    for (std::size_t index = 0; index < skill.EvolutionCostCodes().size(); ++index) {
        EvolutionCostInfo group{index, {}};
        std::set<std::uint64_t> known;
        // insert fails for a code that was already walked, so 11, 12, 11 stops at the third step;
        // a missing evolution ends the walk as well.
        for (AnySkill step = skill; step && known.insert(step.Code()).second; step = step.Enhanced(1)) {
            const auto rows = EvolutionCostTableHelper::GetEvolutionCostItems(step.EvolutionCostCodes().Get(index));
            if (!rows.empty())
                group.Dict[step.Level()] = rows;
        }
        // A way to pay that the starting level doesn't have is dropped, even if later levels have
        // rows for it. GroupIndex keeps the original position: with codes 7, 0, 9 the groups are 0
        // and 2, provided that both have rows.
        if (skill.EvolutionCostCodes()[index] && !group.Dict.empty())
            groups.push_back(std::move(group));
    }
    return groups;
}
