#pragma once
#include "core/Instances.h"
#include "field/managers/BossBattleTimer.h"
#include "models/Answer.h"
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

    // ---- Battles against them, which lead into the battle when they work
    static Models::AnswerOf<std::uint32_t, const std::vector<Network::mission_protocol::areaboss_battle_list_struct>&>
    AskBattles(std::uint32_t bossCode, std::uint32_t access, std::uint32_t difficulty, bool withoutFull);
    static Models::Answer CreateBattle(const Network::mission_protocol::areaboss_create_setting_struct& setting,
                                       const PlayerPrefsFormationData& team);
    static Models::Answer JoinBattle(std::uint32_t battleId, const PlayerPrefsFormationData& team);
    static Models::Answer WatchBattle(std::uint32_t battleId, const PlayerPrefsFormationData& team);

private:
    Following following_;
};

}  // namespace Norwend::Zoz
