#include "NorwendBattleManager.h"

#include "battle/norwend/NorwendBattleBattleData.h"
#include "battle/norwend/NorwendBattleFieldCharacterController.h"
#include "core/NetworkManager.h"
#include "engine/NotBuilt.h"
#include "masterdata/Records.h"
#include "protocol/SenderClient.h"
#include "protocol/norwendbattle_action_struct.h"
#include "protocol/norwendbattle_object_position_sturct.h"

using Norwend::Zoz::NetworkManager;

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
