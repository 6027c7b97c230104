/*
 * Takes a battle object through its death and out of the battle. Death can come from a server
 * notice, from a monster's defeat, or be there already when the object starts. Each way requests
 * the DEAD state, and when that state is over the object is handed to the colosseum or the battle
 * manager for removal.
 */
#include "BattleObjectStateController.h"

#include "battle/colosseum/ColosseumManager.h"
#include "battle/party/BattleManager.h"
#include "engine/ComponentType.h"
#include "field/scene/FieldScene.h"
#include "masterdata/MobData.h"

COMPONENT(BattleObjectStateController);

using namespace Norwend::ObjectState;
using Norwend::Zoz::ColosseumManager;
using Norwend::Zoz::FieldScene;

void BattleObjectStateController::OnWake() {
    ObjectStateController::OnWake();
    if (const auto battle = BattleManager::GetInstance())
        battle->ResetTransformCallback.Add(this, &BattleObjectStateController::ResetTransformCallback);
}
void BattleObjectStateController::ResetTransformCallback(SceneObject& object) {
    // The manager's callback names the object that was reset, so others are ignored; the own one
    // loses its leftover movement.
    if (&object == &GetObject())
        MoveVector = {};
}

void BattleObjectStateController::PostStart() {
    const auto* battleData = GetObject().Find<BattleObjectData>();
    // A player whose health is already 0 starts out dead. Health isn't asked for monsters here,
    // just the server's notice.
    if (isRecvServerDead || (battleData && battleData->IsPlayer() && battleData->NowHp() == 0))
        RequestState(OBJECT_STATE::DEAD, DeadExtend{{}, 0, true});
    // Dropped before the base class starts, so that it finds no first state beside the requested
    // death.
    if (isRecvServerDead)
        FirstState.reset();
    ObjectStateController::PostStart();
}

void BattleObjectStateController::OnFinishOfDeadState() {
    if (!objectData_)
        return;
    // The colosseum comes first: there the battle manager isn't asked, even if one exists.
    if (const auto field = FieldScene::GetInstance(); field && field->IsColosseumScene())
        ColosseumManager::RemoveCreatedCharacter(objectData_->ObjectID);
    else if (const auto battle = BattleManager::GetInstance())
        battle->RequestDestoryCharacter(objectData_->ObjectID);
}

void BattleObjectStateController::OnRecvDeadPlayerCharacter() {
    // Health is emptied before the state changes, so its listeners run first.
    if (auto* battleData = GetObject().Find<BattleObjectData>())
        battleData->SetNowHp(0);
    RequestState(OBJECT_STATE::DEAD);
    OnDead();
}

void BattleObjectStateController::ChangeDeadStateNPC(std::uint32_t playerObjectId) {
    const auto battle = BattleManager::GetInstance();
    const Ref<BattleObjectData> player = battle ? battle->GetBattleData(playerObjectId) : nullptr;
    const auto* battleData = GetObject().Find<BattleObjectData>();
    const auto mob = battleData ? battleData->mobData() : nullptr;
    const Vector3 place = player ? player->GetObject().Position() : GetObject().Position();
    // The effect ID stays 0 unless there is monster data with isDeathActing set. Without the named
    // player the place is the object's own.
    RequestState(OBJECT_STATE::DEAD, DeadExtend{place, mob && mob->isDeathActing ? mob->deathEffectId : 0});
}
