/*
 * Connects the area boss timer to the running battle, saves formations for the chosen boss and
 * sends the requests about boss battles to the server. InitializeManager hooks the timer up and
 * FinalizeManager lets go of it. The battle requests are static and use neither the timer nor the
 * current boss; their callers pass in all that is sent.
 */
#include "AreaBossManager.h"

#include "battle/party/BattleManager.h"
#include "engine/TextFormat.h"
#include "masterdata/StringTableHelper.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/areaboss_battle_list_struct.h"
#include "protocol/areaboss_create_setting_struct.h"
#include "protocol/battleformation_struct.h"

namespace Norwend::Zoz {

using namespace Network::mission_protocol;
using Models::Answer, Models::AskFor, Models::DispatcherClient, Models::SenderClient;

void AreaBossManager::InitializeManager() {
    ResetBattleTimer();
    // Without a BattleManager the timer is only reset and follows nothing, so the battle's manager
    // has to exist before this call.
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

// CurrentBossCode and CurrentBossname have to be set before this, as the formation is stored under
// that code and its name is built from that boss name. The storing itself is left to the inherited
// overload.
void AreaBossManager::SaveFormationData(const Models::BattleFormationTeam& team) {
    const auto format = StringTableHelper::Get("DIC_DAILYBOSSMENU_DECKNAME_FORMAT");
    SaveFormationData(PlayerPrefsFormationData(CurrentBossCode, FormatText(format, CurrentBossname), team));
}

// ---- Battles against them

Models::AnswerOf<std::uint32_t, const std::vector<areaboss_battle_list_struct>&> AreaBossManager::AskBattles(
    std::uint32_t bossCode, std::uint32_t access, std::uint32_t difficulty, bool withoutFull) {
    return AskFor(&DispatcherClient::A2C_response_areaboss_battle_list, [=](SenderClient& sender) {
        sender.C2A_request_areaboss_battle_list(bossCode, access, difficulty, withoutFull);
    });
}
Answer AreaBossManager::CreateBattle(const areaboss_create_setting_struct& setting,
                                     const PlayerPrefsFormationData& team) {
    return AskFor(&DispatcherClient::A2C_response_areaboss_create_battle_instance, [&](SenderClient& sender) {
        // The saved formation is turned into the protocol's form here, as it is for joining and
        // watching.
        sender.C2A_request_areaboss_create_battle_instance(setting, PlayerPrefsFormationToStruct(team));
    });
}
Answer AreaBossManager::JoinBattle(std::uint32_t battleId, const PlayerPrefsFormationData& team) {
    return AskFor(&DispatcherClient::A2C_response_areaboss_penetrate_battle, [&](SenderClient& sender) {
        sender.C2A_request_areaboss_penetrate_battle(battleId, PlayerPrefsFormationToStruct(team));
    });
}
Answer AreaBossManager::WatchBattle(std::uint32_t battleId, const PlayerPrefsFormationData& team) {
    return AskFor(&DispatcherClient::A2C_response_areaboss_visit_battle, [&](SenderClient& sender) {
        sender.C2A_request_areaboss_visit_battle(battleId, PlayerPrefsFormationToStruct(team));
    });
}

}  // namespace Norwend::Zoz
