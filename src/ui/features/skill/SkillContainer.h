#pragma once
#include <cstdint>

// A skill in the list of a character.
struct SkillContainer {
    std::uint64_t code = 0;                      // as shown: equipment may lend it
    std::uint64_t codeRank5 = 0, codeRank6 = 0;  // what equipment of these rarities would lend; in the collection only
    int animaEnhancedTimes = 0;
    int comesWithRarity = 0;   // the evolution that brings it; 0 where it's there already, or isn't told
    bool normalSkill = false;  // which is an active one, too
    bool activeSkill = false, ancientSkill = false, passiveSkill = false;
};

// The last digit of a skill's code is its level, what stands before it is the same at every level.
namespace SkillCode {

constexpr std::uint64_t LevelOf(std::uint64_t code) {
    return code % 10;
}
constexpr std::uint64_t CalcBaseSKillCode(std::uint64_t code) {
    return code - LevelOf(code);
}
constexpr bool IsAdvanceSkill(std::uint64_t code, std::uint64_t other) {
    return CalcBaseSKillCode(code) == CalcBaseSKillCode(other);
}
// Another skill at the level of this one; 0 leaves it as it is.
constexpr std::uint64_t overrideSkillCode(std::uint64_t baseSkillCode, std::uint64_t overrideSkillCode) {
    return overrideSkillCode ? CalcBaseSKillCode(overrideSkillCode) + LevelOf(baseSkillCode) : baseSkillCode;
}

}  // namespace SkillCode
