#pragma once
#include "core/Instances.h"
#include "field/managers/BossBattleTimer.h"
#include "models/formation/PlayerPrefsFormation.h"

namespace Norwend::Zoz {

// The bosses of areas: the time against them, which of them is looked at, and whom the player sends against each.
class AreaBossManager : public Game::Manager::ManagerBase<AreaBossManager>,
                        public BossBattleTimer,
                        public SavedFormations {
public:
    static constexpr const char* AREA_BOSS_PLAYER_PREFS_KEY = "areaboss.formation";

    AreaBossManager() : SavedFormations(AREA_BOSS_PLAYER_PREFS_KEY) {}
    void InitializeManager();
    void FinalizeManager();

    std::uint32_t CurrentBossCode = 0;
    std::string CurrentBossname;
    using SavedFormations::SaveFormationData;
    void SaveFormationData(const Models::BattleFormationTeam& team);  // against the current boss

private:
    Following following_;
};

}  // namespace Norwend::Zoz
