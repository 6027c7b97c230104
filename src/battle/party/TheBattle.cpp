/*
 * Answers questions about the running battle for the rest of the world by asking the managers anew
 * at each call, without keeping any state. Where it checks for a manager and finds none, the
 * answer is null, false or 0.
 */
#include "world/TheBattle.h"

#include "battle/colosseum/ColosseumManager.h"
#include "battle/party/BattleManager.h"
#include "field/scene/FieldScene.h"

namespace Norwend::TheBattle {

Ptr<const NorwendData::BattleTableData> Row() {
    const auto battle = BattleManager::GetInstance();
    return battle ? battle->TableData : nullptr;
}
std::uint32_t StaminaCost() {
    return BattleManager::IsNoNeedStaminaBattle() ? 0 : BattleManager::CostBattleStamina();
}
bool HasBegun() {
    const auto battle = BattleManager::GetInstance();
    const auto field = Zoz::FieldScene::GetInstance();
    // A colosseum scene counts as begun by itself, whether or not a battle manager has finished
    // its preparations.
    return (battle && battle->IsBattleInitializeFinished) || (field && field->IsColosseumScene());
}
bool IsResultShown() {
    const auto battle = BattleManager::GetInstance();
    return battle && battle->IsBattleResult;
}
GameTime Now() {
    return Zoz::ColosseumManager::Now();
}

std::uint32_t SelfPlayerId() {
    return BattleManager::SelfPlayerID();
}
std::uint32_t SelfTeamId() {
    const auto battle = BattleManager::GetInstance();
    return battle ? battle->SelfTeamID : 0;
}
Ref<BattleObjectData> Find(std::uint32_t objectId) {
    return BattleManager::FindFighter(objectId);
}

}  // namespace Norwend::TheBattle
