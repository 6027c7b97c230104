#pragma once
#include <set>

#include "models/formation/BattleFormation.h"

namespace Norwend::Models {

// Which of the player's characters can't join a team, by serial, as the rules of its battle say.
struct TeamCandidates {
    using Serials = std::set<std::uint32_t>;
    static Serials ForbiddenInTower(std::uint32_t battleCode);
    static Serials ForbiddenByRegulation(std::uint32_t battleCode);
    // Nobody defends in two teams.
    static Serials DefendersElsewhere(const std::vector<std::uint32_t>& defenders, const BattleFormationTeam& team);
    static bool AdmitsEachBeastOnce(std::uint32_t battleCode);
};

}  // namespace Norwend::Models
