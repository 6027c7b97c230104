#include "UIBattleFinish.h"

#include "core/NetworkManager.h"
#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"
#include "protocol/SenderClient.h"

COMPONENT(UIBattleFinish);

using namespace Norwend::Network::mission_protocol;

void UIBattleFinish::SetUpWin(const DataResultWin&) {
    IsWin = true;
    NOT_BUILT("UIBattleFinish::SetUpWin");
}
void UIBattleFinish::SetUpLose(const DataResultLose&) {
    IsWin = false;
    Response = enum_battle_lose_response::retire;
    NOT_BUILT("UIBattleFinish::SetUpLose");
}
void UIBattleFinish::SetUpRaidBoss(std::uint32_t) {
    IsWin = true;
    NOT_BUILT("UIBattleFinish::SetUpRaidBoss");
}
void UIBattleFinish::SetUpBossChallenge(bool, bool) {
    IsWin = true;
    NOT_BUILT("UIBattleFinish::SetUpBossChallenge");
}
void UIBattleFinish::SetUpDailyBoss(std::uint64_t, std::uint64_t, bool, bool, bool) {
    IsWin = true;
    NOT_BUILT("UIBattleFinish::SetUpDailyBoss");
}
void UIBattleFinish::SetUpTower(std::uint32_t, std::uint32_t, const towerbattle_result_struct&, bool isWin) {
    IsWin = isWin;
    NOT_BUILT("UIBattleFinish::SetUpTower");
}
void UIBattleFinish::SetUpWar(const DataWarBattleResult&, bool isWin) {
    IsWin = isWin;
    NOT_BUILT("UIBattleFinish::SetUpWar");
}
void UIBattleFinish::SetupArena(const DataArenaBattleResult&, bool isWin) {
    IsWin = isWin;
    NOT_BUILT("UIBattleFinish::SetupArena");
}
void UIBattleFinish::SetUpAreaBoss(bool isWin, const Items&, const Items&) {
    IsWin = isWin;
    NOT_BUILT("UIBattleFinish::SetUpAreaBoss");
}
void UIBattleFinish::SetUpEscape() {
    NOT_BUILT("UIBattleFinish::SetUpEscape");
    Close();
    Norwend::Zoz::NetworkManager::SenderCL([](auto& sender) { sender.C2A_request_battle_escape(0); });
}
void UIBattleFinish::EffectObjectDelete() {}
