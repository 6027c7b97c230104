#include "AreaBossManager.h"

#include "battle/party/BattleManager.h"
#include "engine/TextFormat.h"
#include "masterdata/StringTableHelper.h"

namespace Norwend::Zoz {

void AreaBossManager::InitializeManager() {
    ResetBattleTimer();
    if (const auto battle = BattleManager::GetInstance()) {
        following_.Add(battle->OnAreaBossTimerSet, this, &AreaBossManager::TimerSet);
        following_.Add(battle->OnAreaBossTimerStart, this, &AreaBossManager::TimerStart);
        following_.Add(battle->OnAreaBossTimerPause, this, &AreaBossManager::TimerPause);
        following_.Add(battle->OnAreaBossBattleEnd, this, &AreaBossManager::TimerStop);
    }
}
void AreaBossManager::FinalizeManager() {
    following_.End();
}

void AreaBossManager::SaveFormationData(const Models::BattleFormationTeam& team) {
    const auto format = StringTableHelper::Get("DIC_DAILYBOSSMENU_DECKNAME_FORMAT");
    SaveFormationData(PlayerPrefsFormationData(CurrentBossCode, FormatText(format, CurrentBossname), team));
}

}  // namespace Norwend::Zoz
