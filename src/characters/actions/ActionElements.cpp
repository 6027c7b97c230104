/*
 * Carries out the elements of an action: each PlayData does one kind at the moment it is called.
 * What has to be ended later is remembered, effects in effects_ and colours in colors_.
 * StepEffects has to be called with the time that has passed, to let go of effects that are over
 * or cut off. Clearing and pausing choose by the play type, so that stand-alone effects and those
 * in slots can go on without the action.
 */
#include <algorithm>

#include "characters/actions/ActionController.h"
#include "characters/actions/ActionIds.h"
#include "characters/actions/MotionController.h"
#include "characters/parts/CharacterFaceController.h"
#include "characters/parts/CharacterMaterialColorController.h"
#include "core/settings/Config.h"
#include "masterdata/MapGroundAttributeInfo.h"
#include "masterdata/lookups/Effects.h"
#include "sound/SoundManager.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRequest.h"
#include "world/effects/EffectTransformController.h"
#include "world/objects/BattleObjectData.h"
#include "world/objects/FieldObjectData.h"
#include "world/states/ObjectStateController.h"

// What happens in the course of an action.

using namespace Norwend::Zoz;
using EffectPlayType = DrawEffectData::EffectPlayType;

// The player may do without the effects of others.
bool ActionController::IsEffectAllowed() const {
    // Only a friend's object in battle depends on the setting; anything else, even no object at
    // all, is allowed.
    return !objectData_ || !objectData_->IsBattleData() || !objectData_->IsFriendPlayer() ||
           Config::GetGameConfig().BattleAnotherPlayerEffect.value();
}

// ---- Effects

std::uint32_t ActionController::EffectOf(const DrawEffectData& data) const {
    if (!objectData_ || !objectData_->IsSelf())
        return data.othersEffectID;
    const auto motion = motionCtrl_ ? motionCtrl_->NowMotion() : std::nullopt;
    // Compares a range, so the motions from F_RUN_S_L1 to F_RUN_S_R3 must stay together in
    // MOTION_ID.
    const bool isStarting = motion && *motion >= MOTION_ID::F_RUN_S_L1 && *motion <= MOTION_ID::F_RUN_S_R3;
    // While the player's own character starts to run, the ground decides on the effect. Without
    // ground data it is the usual one.
    if (main_.action && main_.action->actionID == ACTION_ID::F_RUN && isStarting)
        if (const auto ground = objectData_->GroundInfo.groundAttributeTableInfo())
            return ground->runningEffect;
    return data.selfEffectID;
}

void ActionController::PlayData(const DrawEffectData& data) {
    // An id of 0 means that there is nothing to show, whether it comes from the setting, the file
    // or the ground.
    const std::uint32_t id = IsEffectAllowed() ? EffectOf(data) : 0;
    if (!id)
        return;
    // Slots begin at 100, above the other types. Each one holds a single effect.
    const bool isInSlot = data.PlayType >= EffectPlayType::Slot_100;
    if (isInSlot) {
        const auto isSame = [&](const ActionEffect& one) { return one.playType == data.PlayType; };
        const auto there = std::find_if(effects_.begin(), effects_.end(), isSame);
        // The same effect goes on undisturbed instead of beginning anew. If it has ended, or the
        // id is another, the old entry makes room.
        if (there != effects_.end() && there->id == id && there->effect)
            return;
        std::erase_if(effects_, isSame);
    }

    const Ref<SceneObject> bone = data.zodoTargetName.empty() ? nullptr : Model().FindDescendant(data.zodoTargetName);
    const bool isOnBone = bone && bone->IsActiveInHierarchy();
    float scale = data.scale;
    // From -1 up to 0 the scale of the object is taken, below -1 the one of its distant model. So
    // -1 gives FxScale and -2 gives DistantModelFxScale, if there is one.
    if (objectData_ && scale < 0)
        scale = scale >= -1 ? objectData_->FxScale : objectData_->DistantModelFxScale.value_or(scale);
    // A stand-alone effect never loops, because the end of its action doesn't stop it. The offset
    // is turned into world axes by taking the object's position off again.
    const EffectRequest request{.id = static_cast<int>(id),
                                .loop = data.loop && data.PlayType != EffectPlayType::StandAlone,
                                .triggerInvocationTime = data.triggerInvocationTime,
                                .triggerNumber = data.triggerNumber,
                                .playSpeed = data.playSpeed * playingActionSpeedRate,
                                .targetObjectData = objectData_,
                                .target = Model(),
                                .targetHeight = objectData_ ? objectData_->Height : 0,
                                .fxScale = scale,
                                .positionOffSet = GetObject().ToWorld(data.offsetPosition) - GetObject().Position()};
    // Captures copies, also of data, so it doesn't depend on this call still running. An effect
    // that follows a bone by itself only gets the name. Otherwise it becomes a child of the bone
    // if that was active at the call, and its own follower is switched off so that the two don't
    // compete. Without a bone it is put at the offset from the object, unless its follower
    // provides the position.
    const auto place = [=, this](EffectController& effect) {
        SceneObject& object = effect.GetObject();
        const auto& follower = effect.myTransformCtrl;
        Vector3 angles = GetObject().LocalAngles();
        if (follower && follower->positionType == EffectTransformController::PositionType::BoneInput &&
            !data.zodoTargetName.empty()) {
            follower->targetBoneName = data.zodoTargetName;
        } else if (bone && isOnBone) {
            if (follower)
                follower->SetEnabled(false);
            object.SetParent(*bone);
            object.SetLocalPosition(data.offsetPosition);
            // Below the bone the angles count from the bone, so those of the object must not be
            // added.
            angles = {};
        } else if (!follower || !follower->inheritsPosition) {
            object.SetPosition(GetObject().ToWorld(data.offsetPosition));
        }
        object.SetLocalAngles(angles + data.offsetRotation);
        object.SetLocalScale(Vector3::One() * scale);
    };
    // The entry must be in the list first, since the effect is played into the handle it holds. It
    // is linked to the main action, whichever track the element came from.
    effects_.push_back({{}, id, data.PlayType, data.triggerInvocationTime, main_.action});
    effects_.back().effect.PlayOn(request, Callback<EffectController&>(this, place));
}

// Effects that have ended leave; those of an action that has been replaced before their time vanish with it, whatever
// they would have come to.
void ActionController::StepEffects(float seconds, bool hasNewRate) {
    std::erase_if(effects_, [&](ActionEffect& one) {
        if (!one.effect)
            return true;
        if (one.playType == EffectPlayType::StandAlone || one.playType >= EffectPlayType::Slot_100)
            return false;
        // Counts down to the moment from which the effect outlives its action. With 0.5, a new
        // action after 0.3 seconds still finds 0.2 left and cuts it off; after 0.6 seconds it is
        // at -0.1 and stays.
        one.triggerInvocationTime -= seconds;
        if (auto* effect = one.effect.Get(); effect && hasNewRate && one.linkedAction)
            effect->SetPlaySpeed(playingActionSpeedRate * one.linkedAction->playSpeedRate);
        // Actions are compared as objects, so starting the same one again cuts nothing off. An
        // effect without a linked action is never cut off here.
        const bool isCutOff = one.triggerInvocationTime >= 0 && one.linkedAction && one.linkedAction != main_.action;
        if (auto* effect = one.effect.Get(); isCutOff && effect)
            effect->Dormancy();
        return isCutOff;
    });
}

// Without a type the Normal and DeleteActionEnd ones go; with a type only those of exactly that
// type, which is the way to empty a slot.
void ActionController::ClearActionEffect(std::optional<EffectPlayType> playType) {
    std::erase_if(effects_, [&](const ActionEffect& one) {
        return playType ? one.playType == *playType : one.playType < EffectPlayType::StandAlone;
    });
}
void ActionController::RemoveActionEffect() {
    effects_.clear();
}

void ActionController::PauseActionEffect(bool isPause) {
    // Takes the same two types that ClearActionEffect removes without a type; stand-alone effects
    // and slots keep running through a pause.
    for (const auto& one : effects_)
        if (auto* effect = one.effect.Get(); effect && one.playType < EffectPlayType::StandAlone)
            isPause ? effect->Pause() : effect->Restart();
}

// ---- Sounds

void ActionController::PlayData(const SeData& data) {
    // A bone that can't be found means no sound, whereas an effect would still appear at the
    // object.
    const auto* source = data.zodoTargetName.empty() ? &GetObject() : Model().FindDescendant(data.zodoTargetName);
    if (source)
        SoundManager::OneShotSE(data.seID, source->Position(), GetObject().name, data.volume, data.pitch,
                                data.enableListener);
}

void ActionController::PlayData(const TriggerData& data) {
    onTrigger.Raise(data.triggerType, data.param);
}

// ---- Faces and colours

void ActionController::PlayData(const ActionCharacterFaceData& data) {
    // The faces of drama characters are left alone here and in RemoveFaces, so that an action
    // neither sets nor removes them.
    if (!objectData_ || !objectData_->FaceCtrl || objectData_->IsDramaCharacter)
        return;
    const bool isReacting = objectData_->StateCtrl &&
                            objectData_->StateCtrl->GetActiveState() == Norwend::ObjectState::OBJECT_STATE::REACTION;
    if (isReacting && !Config::GetGameConfig().IsReactionWithFacial.value())
        return;
    // Only field objects have a person code for the face pattern; for others it is 0.
    const auto* field = dynamic_cast<const FieldObjectData*>(objectData_.Get());
    objectData_->FaceCtrl->Add(data.tableCode, data.timeLimit, data.baceCharacterCode,
                               field ? field->FacePatternPersonCode : 0);
}
void ActionController::RemoveFaces() {
    if (objectData_ && objectData_->FaceCtrl && !objectData_->IsDramaCharacter)
        objectData_->FaceCtrl->RemoveAll();
}

void ActionController::PlayData(const ActionMaterialColorData& data) {
    if (!objectData_ || !objectData_->ColorCtrl)
        return;
    // The limit counts from the beginning of the action, the controller wants a duration: a limit
    // of 2 with a start at 0.5 gives 1.5 seconds. A limit of 0 or less means none.
    const bool isLimited = data.timeLimit > 0;
    objectData_->ColorCtrl->Add(data.tableCode,
                                isLimited ? std::optional(data.timeLimit - data.startTime) : std::nullopt);
    // A colour without this mark isn't noted, so the end of the action leaves it as it is.
    if (data.isDeleteTogetherActionEnd)
        colors_.push_back(data.tableCode);
}

void ActionController::ClearMaterialColorInAction() {
    if (!objectData_ || !objectData_->ColorCtrl)
        return;
    // Empties the list before deleting, so a second call finds nothing to do.
    for (const std::int32_t code : std::exchange(colors_, {}))
        objectData_->ColorCtrl->Delete(code);
}
