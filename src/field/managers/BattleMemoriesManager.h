#pragma once
#include "core/Instances.h"
#include "models/formation/PlayerPrefsFormation.h"

namespace Norwend::Zoz {

// Past battles can be fought again. The team that the player last took into each of them is kept for the next time.
class BattleMemoriesManager : public Game::Manager::ManagerBase<BattleMemoriesManager>, private SavedFormations {
public:
    static constexpr const char* BATTLE_MEMORIES_PLAYER_PREFS_KEY = "battlememories.formation";

    BattleMemoriesManager() : SavedFormations(BATTLE_MEMORIES_PLAYER_PREFS_KEY) {}
    Models::BattleFormation GetFormationData(std::uint32_t memoriesCode);  // the usual teams for a battle without one
    void SaveFormationData(std::uint32_t memoriesCode, const Models::BattleFormationTeam& formationTeam);
};

}  // namespace Norwend::Zoz
