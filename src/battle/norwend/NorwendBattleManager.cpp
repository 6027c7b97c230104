#include "NorwendBattleManager.h"

#include "battle/norwend/NorwendBattleBattleData.h"
#include "battle/norwend/NorwendBattleFieldCharacterController.h"
#include "core/NetworkManager.h"
#include "engine/NotBuilt.h"
#include "masterdata/Records.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/norwendbattle_action_struct.h"
#include "protocol/norwendbattle_object_position_sturct.h"

using Norwend::Zoz::NetworkManager;

// ---- What becomes of a battle

void NorwendBattleManager::InitializeNorwendBattle(
    const NorwendData::NorwendBattleGameData&, const std::string&,
    const Norwend::Network::mission_protocol::norwendbattle_battlefield_initialize_struct&, bool) {
    NOT_BUILT("NorwendBattleManager::InitializeNorwendBattle");
}
Routine NorwendBattleManager::CreateAllNorwend(Callback<int, int>) {
    NOT_BUILT("NorwendBattleManager::CreateAllNorwend");
    co_return;
}
Routine NorwendBattleManager::CreateAllMobs(Callback<int, int>) {
    NOT_BUILT("NorwendBattleManager::CreateAllMobs");
    co_return;
}
void NorwendBattleManager::OnRoundStart() {
    NOT_BUILT("NorwendBattleManager::OnRoundStart");
}
void NorwendBattleManager::OnVisitStart() {
    NOT_BUILT("NorwendBattleManager::OnVisitStart");
}
Ref<SceneObject> NorwendBattleManager::GetCameraLookTargetObject() const {
    for (const auto& [id, one] : FieldNorwendCharacters)
        if (one && one->BattleData)
            return one->BattleData->GetObject();
    return nullptr;
}

void NorwendBattleManager::OnSelfRoundReady(const Callback<std::uint64_t, std::uint64_t>& onStart) {
    if (!NetworkManager::ExistSender())
        return;
    onStart_ = onStart;
    auto& countDown = NetworkManager::GetInstance()->GetReceiver().T2C_norwendbattle_start_countdown;
    countDown.Add(this, &NorwendBattleManager::OnRecvStartCountDown);
    NetworkManager::GetInstance()->GetSender()->C2T_norwendbattle_end_initialize(0);
}
void NorwendBattleManager::OnRecvStartCountDown(std::uint64_t startTime, std::uint64_t endTime) {
    std::exchange(onStart_, {})(startTime, endTime);
}
void NorwendBattleManager::OnAreaInitialize() {
    SelfBattleCharacter = nullptr;
    std::exchange(onLeaveNorwendBattleField, {})();
}

// ---- Who fights

void NorwendBattleFieldCharacterBase::OnCharacterMovedToPool() {
    AIControllerAccountId = 0;
    if (!BattleData)
        return;
    BattleData->IsEnable = false;
    BattleData->GetObject().SetActive(false);
}

Ref<NorwendBattleManager::Character> NorwendBattleManager::GetFieldCharacter(std::uint32_t objectId) const {
    for (const auto* all : {&FieldNorwendCharacters, &FieldAICharacters})
        if (const auto* found = all->Find(objectId))
            return found->get();
    return nullptr;
}

void NorwendBattleManager::MoveAIToPool(std::uint32_t objectId) {
    const auto found = FieldAICharacters.Get(objectId);
    if (!found)
        return;
    FieldAICharacters.Erase(objectId);
    FieldAINorwendCharactersPool.push_back(found);
    found->OnCharacterMovedToPool();
}

void NorwendBattleManager::CreateNorwendBrokenEffect(const NorwendBattleBattleData&) {
    NOT_BUILT("NorwendBattleManager::CreateNorwendBrokenEffect");
}

// ---- Reports

void NorwendBattleManager::RequestSendFire(std::uint32_t objectId,
                                           const Norwend::ObjectState::NorwendBattleObjectStateAdditionSkill& shot) {
    if (!NetworkManager::ExistSender())
        return;
    Norwend::Network::mission_protocol::norwendbattle_action_struct action;
    action.objectid = objectId;
    action.slotid = shot.slotId;
    action.partsid = shot.partsData ? shot.partsData->norwendPartCode : 0;
    action.position_begin = NetworkManager::c3sVector4(shot.startPosition);
    action.position_direction = NetworkManager::c3sVector(shot.direction);
    action.position_end = NetworkManager::c3sVector4(shot.targetPosition);
    action.skillcode = shot.skillData->code;
    action.targetibjectid = shot.targetData ? shot.targetData->ObjectID : 0;
    NetworkManager::GetInstance()->GetSender()->C2T_norwendbattle_action({action});
}

void NorwendBattleManager::SendPosition(const NorwendBattleFieldCharacterController& character, std::uint32_t type,
                                        Vector3 speed) {
    if (!NetworkManager::ExistSender())
        return;
    const auto& object = character.GetObject();
    Norwend::Network::mission_protocol::norwendbattle_object_position_sturct report;
    report.objectid = character.BattleData->ObjectID;
    report.position = NetworkManager::c3sVector4(object.Position());
    report.position.w = object.LocalAngles().y;
    report.vec = NetworkManager::c3sVector4(speed);
    report.type = type;
    NetworkManager::GetInstance()->GetSender()->C2T_norwendbattle_update_position(report);
}
