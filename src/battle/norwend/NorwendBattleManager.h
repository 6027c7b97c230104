#pragma once
#include <vector>

#include "core/Instances.h"
#include "field/blocks/ActiveBlockEventLocation.h"

// The battle between Norwends that is fought now.
class NorwendBattleManager : public Game::Manager::ManagerBase<NorwendBattleManager> {
public:
    std::uint32_t SelfTeamID = 0;  // the player's own team, also after the battle
    std::vector<Shared<Norwend::Zoz::ActiveBlockEventLocation>> eventLocationList;

    static bool IsSelfTeam(std::uint32_t teamId) { return GetInstance() && GetInstance()->SelfTeamID == teamId; }
};
