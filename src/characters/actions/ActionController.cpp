/*
 * Runs a character's actions, each a motion together with timed elements such as effects, faces
 * and camera work. The actions come from a list that is loaded or attached first. StartAction
 * fills the main track and starts the motion, and OnFrame then moves the time on, plays the
 * elements that are due and ends or repeats the action. A direct action runs on a second track
 * beside it. Hit stops hold both tracks, as these advance only in the PLAY state.
 */
#include "ActionController.h"

#include <algorithm>

#include "characters/actions/ActionIds.h"
#include "characters/actions/MotionController.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Time.h"
#include "world/objects/NorwendObjectData.h"
#include "world/states/ConditionController.h"

COMPONENT(ActionController);

using Norwend::ActionCategory;

static constexpr std::uint32_t kFirstDirectActionCode = 99'999'999;  // done once by each new model

void ActionController::OnWake() {
    objectData_ = GetObject().Find<NorwendObjectData>();
    // A motion controller that was attached before waking is kept.
    if (!motionCtrl_)
        motionCtrl_ = GetObject().Find<MotionController>();
}

SceneObject& ActionController::Model() const {
    return motionCtrl_ ? motionCtrl_->GetObject() : GetObject();
}

// ---- Actions that it knows

void ActionController::LoadActionFile(const std::string& fileName, std::optional<std::uint32_t> personCode) {
    if (fileName.empty())
        return;
    if (!actionList_)
        AttachActionList(Shared<ActionList>::Make());
    // Comes after attaching, which sets the variation from the object's own person, so that a
    // given code wins. It must come before loading, which is told the variation.
    if (personCode)
        SetVariationCode(*personCode);
    ActionDataLoader::LoadCSVActionObject(fileName, *actionList_, variation_);
}

void ActionController::AttachActionList(Shared<ActionList> list) {
    actionList_ = std::move(list);
    // Looks up the object data itself, as objectData_ is empty until OnWake has run.
    const auto* data = GetObject().Find<NorwendObjectData>();
    if (actionList_ && data && data->PersonData())
        SetVariationCode(data->PersonCode());
}

void ActionController::SetVariationCode(std::uint32_t personCode) {
    variation_ = ActionDataLoader::ConvPersonCodeToActionVariation(personCode);
}

// If an id occurs twice in the list, the first entry is the one found.
Shared<const ActionData> ActionController::FindActionData(std::uint32_t actionID) const {
    if (actionList_)
        for (const auto& action : *actionList_)  // other variations are never loaded into it
            if (action->actionID == actionID)
                return action;
    return nullptr;
}
bool ActionController::HasFace(std::uint32_t actionID) const {
    const auto action = FindActionData(actionID);
    return action && std::any_of(action->list_action.begin(), action->list_action.end(), [](const auto& element) {
               return std::holds_alternative<ActionCharacterFaceData>(element);
           });
}

// ---- Motions

void ActionController::AttachAnimationController(Ref<MotionController> motionCtrl) {
    if (motionCtrl_ == motionCtrl)
        return;
    motionCtrl_ = motionCtrl;
    if (motionCtrl_ && objectData_)
        motionCtrl_->UseFineMotion = objectData_->UseFineAction;
    // Effects in the slots from Slot_100 on go with the old body, the others stay. The flag below
    // lets the new body run its first direct action.
    std::erase_if(effects_, [](const ActionEffect& one) { return one.playType >= DrawEffectData::Slot_100; });
    hasExecutedFirst_ = false;
}

ActionController::MotionIds ActionController::GetMotionFromActionList(std::optional<LOAD_TYPE> category,
                                                                      const Filter& filter) const {
    MotionIds ids;
    // Its own idle, move and rotation actions pass in each category: a MoveActionID of 550 is
    // taken even with COMMON, which ends at 99.
    const auto isOwn = [this](std::uint32_t id) {
        return objectData_ && (id == objectData_->IdleActionID || id == objectData_->MoveActionID ||
                               id == objectData_->RotationActionID);
    };
    const bool isFine = objectData_ && objectData_->UseFineAction;
    for (const auto& action : actionList_ ? *actionList_ : ActionList()) {
        const std::uint32_t id = action->actionID;
        const bool isWanted = !category || isOwn(id) || ActionCategory::IsLoadAction(*category, id);
        // Fine motions, 51 to 58, are left out for somebody who does not use them, even if one is
        // his own move action.
        if (id != kFirstDirectActionCode && isWanted && (isFine || !ActionCategory::IsMoveFineMotion(id)) &&
            (!filter || filter(*action)))
            ids.push_back(action->motionID);
    }
    return ids;
}

void ActionController::LoadMotionFromActionList(std::optional<LOAD_TYPE> category, const Filter& filter) {
    if (motionCtrl_)
        for (const MOTION_ID id : GetMotionFromActionList(category, filter))
            motionCtrl_->RegisterMotion(id);
}
void ActionController::LoadMotionFromID(std::uint32_t actionID) {
    if (const auto action = FindActionData(actionID); action && motionCtrl_)
        motionCtrl_->RegisterMotion(action->motionID);
}

MOTION_ID ActionController::MotionOf(std::uint32_t actionID) const {
    const auto action = FindActionData(actionID);
    // An unknown action falls back to the idle motion, so callers cannot tell the two apart.
    return action ? action->motionID : MOTION_ID::F_IDLE;
}
float ActionController::GetMotionTime(std::uint32_t actionID) const {
    const auto action = FindActionData(actionID);
    return action && motionCtrl_ ? motionCtrl_->GetMotionTime(action->motionID) : 0;
}
bool ActionController::IsNowPlayingMotion(MOTION_ID id) const {
    return motionCtrl_ && motionCtrl_->IsNowPlayingMotion(id);
}

// Reads the file into a list of its own, so it works without a controller and leaves the loaded
// actions alone. It takes the actions of any variation.
static ActionController::MotionIds MotionsOf(const std::string& file,
                                             const std::function<bool(std::uint32_t actionID)>& isWanted) {
    ActionList actions;
    ActionDataLoader::LoadCSVActionObject(file, actions, ActionData::AnyVariation);
    ActionController::MotionIds ids;
    for (const auto& action : actions)
        if (isWanted(action->actionID))
            ids.push_back(action->motionID);
    return ids;
}

// Motions come in the order of the files, and one that several files name appears several times.
ActionController::MotionIds ActionController::GetMotionIds(std::span<const std::string> files, LOAD_TYPE loadType,
                                                           std::span<const std::uint32_t> additiveActionIds) {
    MotionIds ids;
    for (const std::string& file : files) {
        const auto found = MotionsOf(file, [&](std::uint32_t id) {
            return ActionCategory::IsLoadAction(loadType, id) || Contains(additiveActionIds, id);
        });
        ids.insert(ids.end(), found.begin(), found.end());
    }
    return ids;
}

ActionController::MotionIds ActionController::GetDramaMotionIds(const std::string& file, std::uint32_t actionID) {
    const auto isThat = [actionID](std::uint32_t id) { return id == actionID; };
    const MotionIds own = MotionsOf(file, isThat);
    // The shared preview file is read only if the character's own file lacks the action.
    return own.empty() ? MotionsOf("Action/ACT_CHARA_PREVIEW_DRAMA", isThat) : own;
}

// ---- Beginnings and ends

void ActionController::Begin(Track& track, const Shared<const ActionData>& action) {
    track.action = action;
    track.elapsed = 0;
    track.times.clear();
    for (const auto& element : action->list_action) {
        track.times.push_back(std::visit([](const auto& data) { return data.startTime; }, element));
        if (const auto* camera = std::get_if<ActionCameraEffectData>(&element))
            PrepareCamera(*camera, track.times.back());
    }
    track.hasPlayed.assign(track.times.size(), false);
}

bool ActionController::StartAction(std::uint32_t actionID) {
    const auto action = FindActionData(actionID);
    if (!action) {
        // An unknown id is not ignored: it ends what is running.
        StopAction();
        return false;
    }
    // Begun even without a body, so that ForceReflectNowMotion can later show the action on one.
    // The speed rate below is also read from the main track and needs it filled.
    Begin(main_, action);
    if (!motionCtrl_)
        return false;  // the body that comes takes its pose
    ExecFirstDirectAction();
    playing_ = actionID;
    playingActionSpeedRate = GetPlayActionSpeedRate();
    motionCtrl_->RequestMotion(action->motionID, playingActionSpeedRate);
    actionTime_ = TimeOf(*action);
    ClearActionEffect(DrawEffectData::DeleteActionEnd);
    ClearMaterialColorInAction();
    // Leaves a hit stop of the previous action behind, which would otherwise hold the new one.
    ResetHitStop();
    RemoveFaces();
    state_ = PLAY;
    return true;
}

// Leaves the main action and its motion as they are, but clears the running effects and reports an
// end at once. Its time advances in StepAction, so only while a main action plays. An unknown id
// changes nothing.
bool ActionController::StartDirectAction(std::uint32_t actionID) {
    const auto action = FindActionData(actionID);
    if (!action)
        return false;
    Begin(direct_, action);
    ClearActionEffect();
    ClearMaterialColorInAction();
    onActionEnd.Raise();
    return true;
}

void ActionController::ExecFirstDirectAction() {
    // The flag is set before the search, so a list without this action is searched only once for
    // each body.
    if (std::exchange(hasExecutedFirst_, true))
        return;
    Track first;
    if (const auto action = FindActionData(kFirstDirectActionCode)) {
        Begin(first, action);
        // Everything is played at once whatever its start time, so the track need not outlive this
        // call.
        Play(first, true);
    }
}

// The main track keeps its action, and the motion is not told to stop. StepAction no longer runs,
// because the state is END.
void ActionController::StopAction() {
    state_ = END;
    ClearActionEffect();
    ClearMaterialColorInAction();
    onActionEnd.Raise();
}

void ActionController::PauseAction() {
    state_ = PAUSE;
    // Listeners are told of an end although RestartAction can take the action up again.
    onActionEnd.Raise();
    if (motionCtrl_)
        motionCtrl_->PauseMotion();
}
void ActionController::RestartAction() {
    state_ = PLAY;
    if (motionCtrl_)
        motionCtrl_->RestartMotion();
}

// Forgets both tracks without reporting an end. Effects and the body's motion are not touched, and
// the next StartAction runs the first direct action again.
void ActionController::Restart() {
    main_ = direct_ = {};
    actionTime_.reset();
    state_ = END;
    playing_ = 0;
    hitstopTime_ = 0;
    hasExecutedFirst_ = isHitStopRequested_ = false;
}

void ActionController::ForceReflectNowMotion() {
    Shared<const ActionData> action = main_.action;
    // If nothing has been started yet, the first action of the list gives the pose.
    if (!action && actionList_ && !actionList_->empty())
        action = actionList_->front();
    if (motionCtrl_ && action)
        motionCtrl_->InstantPlayMotion(action->motionID, 0, GetPlayActionSpeedRate());
}

// ---- Hit stops

void ActionController::RequestHitStop(float waitTime) {
    state_ = HITSTOP;
    isHitStopRequested_ = true;
    hitstopTime_ = waitTime;
}
void ActionController::ResetHitStop() {
    isHitStopRequested_ = false;
    hitstopTime_ = 0;
    RestartAction();
    PauseActionEffect(false);
}

// ---- A frame

void ActionController::OnFrame() {
    if (state_ == PLAY && main_.action)
        StepAction(Time::Delta());
    if (std::exchange(isHitStopRequested_, false)) {
        if (motionCtrl_)
            motionCtrl_->PauseMotion();
        // The frame that begins the stop takes nothing off its time; the countdown starts with the
        // next one.
        PauseActionEffect(true);
    } else if (state_ == HITSTOP && (hitstopTime_ -= Time::SmoothDelta()) <= 0) {
        ResetHitStop();
    }
}

void ActionController::StepAction(float frameSeconds) {
    // Held here because an element played below may start another action, and the end check has to
    // notice that.
    const Shared<const ActionData> action = main_.action;
    const float rate = GetPlayActionSpeedRate(), seconds = rate * frameSeconds;
    // The motion is told of a speed only when it differs from that of the last step.
    const bool hasNewRate = std::exchange(playingActionSpeedRate, rate) != rate;
    main_.elapsed += seconds;
    if (hasNewRate && motionCtrl_)
        motionCtrl_->ChangeAnimationSpeed(rate);
    // Played before the end check, so that elements due in the last moment are not lost.
    Play(main_);
    StepEffects(seconds, hasNewRate);
    if (direct_.action) {
        // The direct track runs at the main action's speed.
        direct_.elapsed += seconds;
        Play(direct_);
    }
    // Without a time the action goes on until something replaces or stops it. If an element has
    // begun another action, the time already belongs to that one.
    if (!actionTime_ || *actionTime_ >= main_.elapsed || main_.action != action)
        return;
    if (!action->isLoop || !motionCtrl_)
        return StopAction();
    // What ran over is dropped: with a time of 1 and 1.02 elapsed, the next round starts at 0, not
    // at 0.02.
    main_.elapsed = 0;
    for (std::size_t i = 0; i < main_.hasPlayed.size(); ++i)  // effects repeat by themselves
        if (!std::holds_alternative<DrawEffectData>(action->list_action[i]))
            main_.hasPlayed[i] = false;
}

void ActionController::PlayAction() {
    Play(main_, true);
}
void ActionController::Play(Track& track, bool all) {
    // The copy also keeps the element list alive while it is being walked through, should the
    // track let go of it.
    const Shared<const ActionData> action = track.action;  // an element may begin another one
    for (std::size_t i = 0; action && track.action == action && i < action->list_action.size(); ++i) {
        if (!all && (track.hasPlayed[i] || track.elapsed < track.times[i]))
            continue;
        // Marked before it is played: an element that begins another action refills hasPlayed, and
        // a later mark would fall on the new action's entry.
        track.hasPlayed[i] = true;
        std::visit([this](const auto& data) { PlayData(data); }, action->list_action[i]);
    }
}

// Needs a motion controller unless the action has a lifetime, which goes first. An action whose
// motion has no state gets 0 and is over at the first step that moves time on; a looping motion
// gives no time at all.
std::optional<float> ActionController::TimeOf(const ActionData& action) const {
    if (action.lifeTime)
        return action.lifeTime;
    const auto state = motionCtrl_->GetAnimationState(action.motionID);
    if (!state)
        return 0;
    return state->wrap == WrapMode::Loop || state->wrap == WrapMode::PingPong ? std::nullopt
                                                                              : std::optional(state->Length());
}

// Describes the main action, and is 1 without one. The factors add up by range: action 550 is both
// move and battle, so a play speed of 1, a move multiplier of 1.2, a condition of 0.5 and a battle
// scale of 2 give 1.2.
float ActionController::GetPlayActionSpeedRate() const {
    if (!main_.action)
        return 1;
    const std::uint32_t id = main_.action->actionID;
    float rate = main_.action->playSpeedRate;
    if (!objectData_)
        return rate;
    const auto& conditions = objectData_->ConditionCtrl;
    if (ActionCategory::IsMoveAction(id))
        rate *= objectData_->MoveSpeedMultiplier * (conditions ? conditions->MoveSpeed : 1);
    if (ActionCategory::IsAttackAction(id))
        rate *= objectData_->AttackSpeedMultiplier * (conditions ? conditions->AttackSpeed : 1);
    if (ActionCategory::IsBattleMotion(id))
        rate *= Norwend::GameTime::battleTimeScale.scale;
    return rate;
}
