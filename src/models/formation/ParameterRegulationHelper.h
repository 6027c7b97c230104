/*
 * Finds a battle's rules as a plain list and weighs them against a character, an attribute or a
 * species, keeping nothing between calls.
 */
#pragma once
#include "models/character/CharacterInventoryInfo.h"

namespace Norwend::Helper {

// Some battles scale the parameters of whom they concern and cap the level of skills.
struct ParameterRegulationHelper {
    static constexpr float DefaultRatio = 100;  // percent
    using Rules = NorwendData::List<NorwendData::BattleRegulationParameterData>;

    struct RegulationInfo {
        float ParameterRatio = DefaultRatio;
        // GetRegulationInfo never sets this above HighestSkillLevel.
        std::uint32_t SkillLevelLimit = 0;
        std::uint32_t HighestSkillLevel = 0;  // of the character
        // 1 when strengthened, 0 when unchanged, -1 when weakened: a ratio of 80 gives 0 - 1.
        int RestrictionState() const { return (ParameterRatio > DefaultRatio) - (ParameterRatio < DefaultRatio); }
    };

    static Rules GetRegulationList(std::uint32_t battleCode);
    // Fetches the rules anew on each call. For several characters in one battle, get the list once
    // and use the overload that takes it.
    static RegulationInfo GetRegulationInfo(Ptr<const Models::CharacterInventoryInfo> character,
                                            std::uint32_t battleCode) {
        return GetRegulationInfo(character, GetRegulationList(battleCode));
    }
    static RegulationInfo GetRegulationInfo(Ptr<const Models::CharacterInventoryInfo> character,
                                            const Rules& regulationList);
    static float GetParameterRatio(const NorwendData::CharacterData& character, const Rules& rules);
    static bool IsSkillLimited(std::uint32_t battleCode);
    static float GetParameterRatioByAttribute(std::uint32_t battleCode, std::uint32_t attribute);
    static float GetParameterRatioBySpecies(std::uint32_t battlecode, std::uint32_t species);
};

}  // namespace Norwend::Helper
