#include "AreaBossManager.h"

#include "battle/party/BattleManager.h"
#include "engine/TextFormat.h"
#include "masterdata/StringTableHelper.h"

namespace Norwend::Zoz {

void AreaBossManager::InitializeManager() {
    ResetBattleTimer();
    FollowBattle(true);
}
void AreaBossManager::FinalizeManager() {
    FollowBattle(false);
}

void AreaBossManager::FollowBattle(bool isFollowing) {
    const auto battle = BattleManager::GetInstance();
    if (!battle)
        return;
    const auto follow = [&](auto& event, auto handler) {
        isFollowing ? event.Add(this, handler) : event.Remove(this, handler);
    };
    follow(battle->OnAreaBossTimerSet, &AreaBossManager::TimerSet);
    follow(battle->OnAreaBossTimerStart, &AreaBossManager::TimerStart);
    follow(battle->OnAreaBossTimerPause, &AreaBossManager::TimerPause);
    follow(battle->OnAreaBossBattleEnd, &AreaBossManager::TimerStop);
}

void AreaBossManager::SaveFormationData(const Models::BattleFormationTeam& team) {
    const auto format = StringTableHelper::Get("DIC_DAILYBOSSMENU_DECKNAME_FORMAT");
    SaveFormationData(PlayerPrefsFormationData(CurrentBossCode, FormatText(format, CurrentBossname), team));
}

}  // namespace Norwend::Zoz
