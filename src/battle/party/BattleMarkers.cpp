#include "BattleMarkers.h"

#include "battle/party/BattleManager.h"
#include "core/Constants.h"
#include "engine/NotBuilt.h"
#include "world/effects/EffectRequest.h"
#include "world/effects/EffectRootController.h"

void BattleMarkers::CreatePopEnemyEffect(BattleObjectData& one) {
    constexpr int kPopEnemy = 10001021;
    if (const auto effects = EffectRootController::FindEffectRoot())
        effects->CreateTransformEffectToController({.id = kPopEnemy, .targetObjectData = one}, {});
}
void BattleMarkers::CreateAnotherCharacterEffect(BattleObjectData&) {
    NOT_BUILT("BattleMarkers::CreateAnotherCharacterEffect");
}
void BattleMarkers::CreateMoveErrorEffect(Vector3) {
    NOT_BUILT("BattleMarkers::CreateMoveErrorEffect");
}
void BattleMarkers::DeleteEffectsBeforeBattleResult() {
    NOT_BUILT("BattleMarkers::DeleteEffectsBeforeBattleResult");
}
