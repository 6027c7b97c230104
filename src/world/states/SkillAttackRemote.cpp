/*
 * Plays a skill as a series of actions. Run takes the skill from the request, FireSkillAction
 * resets the counters, and the routine then waits until isActive_ is false. Meanwhile actions
 * arrive through SkillActionUpdate, from server messages or, offline, from the skill's own times.
 * OnUpdate advances the clocks, turns the owner to the target and shoots the bullet when it is
 * due. The skill stops when the action of the last group ends, when an action cannot be played, or
 * when another state takes over.
 */
#include "SkillAttackRemote.h"

#include <set>

#include "app/GameMainObject.h"
#include "core/NetworkManager.h"
#include "core/settings/Config.h"
#include "engine/Until.h"
#include "masterdata/SkillActionData.h"
#include "masterdata/SkillData.h"
#include "masterdata/lookups/Skills.h"
#include "protocol/battle_skillaction_struct.h"
#include "world/effects/BulletManager.h"
#include "world/objects/BattleObjectData.h"
#include "world/objects/NorwendPartsController.h"
#include "world/objects/Places.h"

namespace Norwend::ObjectState {

using Zoz::NetworkManager;
using Zoz::SkillActionTableHelper;

Routine SkillAttackRemote::Run(ObjectStateExtend extend) {
    const auto* given = std::get_if<SkillExtend>(&extend);
    // Without a skill the routine ends at once, so the state is done and holds nothing back.
    if (!given || !given->skill)
        co_return;
    skill_ = {given->skill, nullptr, given->targetPosition};
    target_ = given->targetObject;
    if (auto* mount = Owner().GetObject().Find<NorwendPartsController>(); mount && target_)
        mount->OnAttackAction(target_->GetObject());
    if (Actions())
        Actions()->onActionEnd.Add(this, &SkillAttackRemote::OnActionEnd);
    FireSkillAction(given->skill);
    co_await Until([this] { return !isActive_; });
}

void SkillAttackRemote::OnEnd(std::optional<OBJECT_STATE> next) {
    isActive_ = false;
    if (!Actions())
        return;
    if (next == OBJECT_STATE::DEAD && skill_.skillActionData && skill_.skillActionData->isDeleteEffectWhenDead)
        Actions()->RemoveActionEffect();
}

// With the action of the last group the skill has ended.
void SkillAttackRemote::OnActionEnd() {
    if (IsRunningLastAction())
        isActive_ = false;
}

void SkillAttackRemote::FireSkillAction(Ptr<const NorwendData::SkillData> skill) {
    // Actions with the same groupCode count once: codes 1, 1, 2 make two groups and lastIndex_ 1.
    std::set<float> groups;
    for (const auto& action : skill->skillActions)
        groups.insert(action.groupCode);
    skill_.skillData = skill;
    lastIndex_ = static_cast<int>(groups.size()) - 1;
    index_ = -1;
    playing_ = nullptr;
    totalTime_ = 0;
    isActive_ = true;
}

// ---- Its actions

void SkillAttackRemote::OnUpdate() {
    if (!isActive_)
        return;
    // Both clocks run at the speed of the action: a frame of 0.02 seconds at rate 1.5 adds 0.03.
    const float from = totalTime_, seconds = Time::Delta() * (Actions() ? Actions()->playingActionSpeedRate : 1);
    actionTime_ += seconds;
    totalTime_ += seconds;
    if (GameMainObject::IsOfflineMode())
        InvokeOffline(from);
    UpdateTrackingTarget();
    CreateBulletInTime();
}

// Without a server the skill keeps its own times.
void SkillAttackRemote::InvokeOffline(float from) {
    const auto skill = skill_.skillData;
    int index = 0;
    for (const auto& action : skill->skillActions) {
        // The start of the span counts and its end does not, so no time is met twice: 0.5 is
        // passed over by the frame from 0.48 to 0.5 and taken by the one from 0.5 to 0.52.
        if (action.invocationTime >= from && action.invocationTime < totalTime_)
            SkillActionUpdate(skill->code, action.skillActionCode, index, skill_.TargetPosition);
        ++index;
    }
}

void SkillAttackRemote::OnSkillActionUpdate(const battle_skillaction_struct& message, Ref<NorwendObjectData> target) {
    target_ = target;
    SkillActionUpdate(message.skillcode, message.skillactioncode, static_cast<int>(message.skillactionindex),
                      NetworkManager::s3cVector(message.targetpos));
}

void SkillAttackRemote::SkillActionUpdate(std::uint64_t skillCode, std::uint64_t skillActionCode, int index,
                                          std::optional<Vector3> position) {
    const auto action = SkillActionTableHelper::GetSkillActionData(skillActionCode);
    skill_.TargetPosition = position;
    // A message for a skill other than the current one starts that skill through FireSkillAction,
    // if the table has it.
    if (!skill_.skillData || skillCode != skill_.skillData->code) {
        skill_.skillActionData = action;
        if (const auto other = Zoz::SkillTableHelper::GetSkillData(skillCode))
            FireSkillAction(other);
    } else if (isActive_) {
        if (!skill_.skillActionData)
            skill_.skillActionData = action;
        playing_ = action;
        actionTime_ = 0;
        hasBullet_ = false;
        index_ = index;
        const auto& first = OrEmpty(skill_.skillActionData);  // the server may know newer ones
        // Within the first action's continue time the movement goes on instead of starting again.
        // With activateTime 0.5 and continueTime 2, an action at 1.5 gives 1.0 and continues; one
        // at 2.5 gives 2.0 and is played anew.
        const float continued = totalTime_ - first.activateTime;
        if (!PlaySkillAction(first.continueAction && continued >= 0 && continued < first.continueTime))
            isActive_ = false;
        // Tried at once, so a bullet with shot time 0 need not wait for the next frame, and an
        // action that has just ended the skill still gets this one chance.
        CreateBulletInTime();
    }
    UpdateTrackingTarget();
}

bool SkillAttackRemote::PlaySkillAction(bool isContinuousAttack) {
    if (!playing_)
        return false;
    // An action without a movement leaves the skill running, unless it is the last one and the
    // movement before it is already done.
    if (playing_->actionFileId == 0)
        return !IsRunningLastAction() || !Actions() || !Actions()->IsActionDone();
    if (isContinuousAttack)
        return true;
    const int index = std::exchange(index_, -1);  // what it replaces is no end
    // If onActionEnd is raised in here for the replaced movement, OnActionEnd finds -1 instead of
    // the last index and lets the skill go on.
    PlayAction(playing_->actionFileId);
    index_ = index;
    return IsPlayingAction();
}

// ---- Bullets

void SkillAttackRemote::CreateBulletInTime() {
    auto* shooter = dynamic_cast<BattleObjectData*>(&Owner());
    if (!playing_ || hasBullet_ || !shooter)
        return;
    const bool isSeen = !shooter->IsFriendPlayer() || Zoz::Config::GetGameConfig().BattleAnotherPlayerEffect.value();
    if (playing_->bulletEffectID != 0 && isSeen) {
        // A shot time of 0.3 holds the bullet back until actionTime_ reaches 0.3; an owner that is
        // NorwendParts shoots without waiting.
        if (actionTime_ < playing_->bulletShotTime && !shooter->IsNorwendParts())
            return;
        BulletManager::CreateBullet(*shooter, skill_.skillData, *playing_, target_, skill_.TargetPosition);
    }
    // Also set when there is no bullet or it is not to be seen, so that each action is settled
    // once.
    hasBullet_ = true;
}

// ---- Its target

void SkillAttackRemote::UpdateTrackingTarget(std::optional<float> delay) {
    if (!playing_ || !playing_->trackingTarget)
        return;
    // A target object comes before a target position. With neither, or when no yaw can be told,
    // the owner keeps its angle.
    const auto aim = target_ ? std::optional(target_->CollisionRootTransform().Position()) : skill_.TargetPosition;
    const auto yaw = aim ? Places::Yaw(Owner().GetObject().Position(), *aim) : std::nullopt;
    if (!yaw)
        return;
    if (delay)
        Ctrl().DelayDirectRotate(*yaw, *delay);
    else if (!Ctrl().IsChangedFreeRotateAngle())
        Ctrl().DirectRotate(*yaw);
}

void SkillAttackRemote::OnUpdateSkillTarget(const battle_skillaction_struct& message, Ref<NorwendObjectData> target,
                                            std::uint64_t nextHitTime) {
    if (!skill_.skillData || message.skillcode != skill_.skillData->code)
        return;
    skill_.TargetPosition = NetworkManager::s3cVector(message.targetpos);
    target_ = target;
    const auto action = SkillActionTableHelper::GetSkillActionData(message.skillactioncode);
    // Server times are in milliseconds. A hit 1200 ahead with continueInterval 3 gives 1.2 - 0.3,
    // so the owner turns in 0.9 seconds; a negative result is raised to 0 by DelayDirectRotate.
    const float left = static_cast<float>(GameTime::ConvertFromServer(nextHitTime) - GameTime::BattleNow()) / 1000;
    UpdateTrackingTarget(left - 0.1f * (action ? action->continueInterval : 0));
}

OBJECT_STATE_CLASS(SkillAttackRemote)

// Announced, but it comes to nothing.
class SkillAttackFail : public ObjectStateBase {
    // Done at its first step, after which GetActiveState gives NONE and later requests are not
    // held back by it.
    Routine Run(ObjectStateExtend) override { co_return; }
};
OBJECT_STATE_CLASS(SkillAttackFail)

}  // namespace Norwend::ObjectState
