/*
 * Carries out the script lines that place, walk, turn and animate a character, by way of the
 * controllers he has. Each command looks him up by ObjectId when it starts. Places, walks and
 * turns are handed over in that one step. Actions and looks keep him until OnDisable, which takes
 * back from the same character what he was given.
 */
#include "CharacterCommands.h"

#include "characters/actions/CharacterAttentionController.h"
#include "core/NetworkManager.h"
#include "direction/events/EventSceneSystem.h"
#include "direction/events/ScenePath.h"
#include "protocol/vector3_direction_struct.h"
#include "world/objects/EventCharacterData.h"
#include "world/objects/RemoteObjectController.h"
#include "world/states/ObjectStateController.h"

using Norwend::ObjectState::OBJECT_STATE;
using Norwend::Zoz::NetworkManager;

namespace EventScene {

Ref<EventCharacterData> CharacterCommand::GetCharacter() const {
    return CurrentSystem().GetCharaData(ObjectId);
}

// ---- Places and ways

void SetCharacterPosition::OnEnable() {
    const auto one = GetCharacter();
    if (!one)
        return;
    one->GetObject().SetPosition(Pos);
    one->GetObject().SetAngles({0, RotY, 0});
    if (one->StateCtrl)
        one->StateCtrl->DirectRotate(RotY);
    if (one->RemoteCtrl)
        one->RemoteCtrl->ResetMoveAndRotate();
}

// The style and gravity are set even when there are no points, so a line without a way changes
// just these.
void MoveCharacter::OnEnable() {
    constexpr float kUsualSpeed = 3;  // of whose row tells none
    const auto one = GetCharacter();
    if (!one || !one->RemoteCtrl)
        return;
    one->SetMoveStyle(MoveStyle > 0);
    one->SetMoveGravityNeglect(GravityNeglect);
    if (MovePoints.empty())
        return;
    Vector3 last = one->GetObject().Position();
    float length = 0;
    // The path begins where he stands, so the way to the first point counts in the length too.
    RemoteObjectController::Path path{NetworkManager::c3sVector(last)};
    for (const Vector3 point : ScenePath::Curve(MovePoints, CurveSplit)) {
        path.push_back(NetworkManager::c3sVector(point));
        // exchange hands out the point before and leaves this one for the next turn: from 0 over 3
        // to 9 gives 3 + 6 = 9.
        length += Distance(std::exchange(last, point), point);
    }
    const float speed = one->ActualMoveSpeed() > 0 ? one->ActualMoveSpeed() : kUsualSpeed;
    // A line from 2.0 to 5.0 has him arrive in 3 seconds; a short one with a length of 9 at speed
    // 3 takes 3 seconds as well.
    const auto arrival = one->NowTime().AddSeconds(IsShort() ? length / speed : EndTime - StartTime);
    one->RemoteCtrl->OnRecvMoveNotify(arrival.ConvertToServerTime(), {}, path, true, false);
}

void RotateCharacter::OnEnable() {
    const auto one = GetCharacter();
    if (!one || !one->RemoteCtrl)
        return;
    // fmod keeps the sign, so the turn is added afterwards: -90 becomes 270, 450 becomes 90. The
    // cast drops fractions.
    const auto angle = static_cast<int>(std::fmod(RotY, 360.0f));
    one->RemoteCtrl->OnRecvMoveCancelNotify(
        NetworkManager::c3sVectorDirection(one->GetObject().Position(), angle < 0 ? angle + 360 : angle));
}

// ---- Actions

void ActionCharacter::OnEnable() {
    CurrentCharacter = GetCharacter();
    if (CurrentCharacter && CurrentCharacter->StateCtrl)
        CurrentCharacter->StateCtrl->ForceChangeState(
            OBJECT_STATE::REACTION, Norwend::ObjectState::ReactionExtend{StartActionId, LoopActionId, false});
}
void ActionCharacter::OnDisable() {
    if (const auto one = std::exchange(CurrentCharacter, nullptr); one && one->StateCtrl)
        one->StateCtrl->RequestStateEnd(OBJECT_STATE::REACTION);
}

// ---- Looks

static EventCharacterAttentionController* AttentionOf(Ref<EventCharacterData> one) {
    // Null for nobody and for another kind of controller alike, so callers need a single test.
    return one ? dynamic_cast<EventCharacterAttentionController*>(one->AttentionCtrl.Get()) : nullptr;
}

void CharacterAttention::OnEnable() {
    CurrentCharacter = GetCharacter();
    const auto target = CurrentSystem().GetCharaData(TargetObjectId);
    if (auto* attention = AttentionOf(CurrentCharacter); attention && target)
        attention->AddEventObject(*target, Priotiry);
}
void CharacterAttention::OnDisable() {
    if (auto* attention = AttentionOf(std::exchange(CurrentCharacter, nullptr)))
        attention->RemoveEventObject(TargetObjectId);
}

void PositionAttention::OnEnable() {
    CurrentCharacter = GetCharacter();
    if (auto* attention = AttentionOf(CurrentCharacter))
        attention->AddEventPosition(Pos, Priotiry);
}
void PositionAttention::OnDisable() {
    // A position is taken out by its priority alone, where an object goes by its id.
    if (auto* attention = AttentionOf(std::exchange(CurrentCharacter, nullptr)))
        attention->RemoveEventPosition(Priotiry);
}

}  // namespace EventScene
