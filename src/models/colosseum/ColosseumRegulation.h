#pragma once
#include "models/colosseum/ColosseumFormation.h"

namespace Norwend::Zoz {

// What the colosseum asks of a deck: the rules of its season, which RegulationUtility judges, and what it costs.
struct ColosseumRegulationUtility {
    using Character = Models::CharacterInventoryInfo;
    using Team = Models::ColosseumFormationTeam;
    using Rules = std::vector<Ptr<const NorwendData::RegulationTeamTableData>>;

    // One rule that admits somebody is enough. Who isn't there keeps them all.
    static bool IsSafeRegulation(const Rules& rules, const NorwendData::CharacterData& data);
    static bool IsSafeRegulation(std::uint64_t regulationId, Ptr<const Character> character);
    static bool IsSafeRegulation(std::uint64_t regulationId, const Team& team);
    static bool IsBuffTake(std::uint64_t regulationId, Ptr<const Character> character);  // it makes somebody stronger
    static bool IsLimitParam(std::uint64_t regulationId);

    // Everybody costs one more for each double of him in the team. All legends are doubles of each other.
    static bool AreDoubles(const NorwendData::CharacterData& one, const NorwendData::CharacterData& other);
    static std::uint32_t AdditionalCost(Ptr<const Character> character, const Team& team);
    static std::uint32_t CostOf(const NorwendData::CharacterData& data, std::uint32_t additionalCost);
    static std::uint32_t CalculateAverageCost(const Team& team);
    static std::uint64_t CalculateTeamDeckCost(const Team& team);
};

}  // namespace Norwend::Zoz
