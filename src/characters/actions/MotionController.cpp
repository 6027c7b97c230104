/*
 * Plays the motions of a model by id, through clips that bear the names of the ids. RequestMotion
 * only notes a wish, which a later one replaces, and OnFrame plays it; PlayMotion and
 * InstantPlayMotion act at once. PlayMotion sets now_, state_ and speed_ together, and the other
 * methods judge and change the running motion by them. With UseFineMotion a run gets a first or
 * last step, and OnFrame goes on from there to the run or to idle.
 */
#include "MotionController.h"

#include "characters/actions/MotionIdStrings.h"
#include "engine/ComponentType.h"

COMPONENT(MotionController);

using Norwend::Zoz::MotionIds;

// Compares the values of the enum, so MOTION_ID must keep this order: F_RUN, the first steps up to
// F_RUN_S_R3, then the last steps up to F_RUN_E_R. No id is between nothing.
static bool IsBetween(std::optional<MOTION_ID> id, MOTION_ID first, MOTION_ID last) {
    return id && *id >= first && *id <= last;
}

// ---- Requests

void MotionController::RequestMotion(MOTION_ID id, float animationSpeed, float fadeTime) {
    auto wanted = UseFineMotion ? FineMotion(id, fadeTime) : id;
    if (wanted && !IsExistMotionClip(*wanted))  // who has no last step stops at once
        wanted = id;
    request_ = {wanted, fadeTime, animationSpeed};
}

// Whoever runs takes a first and a last step.
std::optional<MOTION_ID> MotionController::FineMotion(MOTION_ID id, float& fadeTime) const {
    constexpr MOTION_ID kStarts[] = {MOTION_ID::F_RUN,      MOTION_ID::F_RUN_S_L1, MOTION_ID::F_RUN_S_R1,
                                     MOTION_ID::F_RUN_S_L3, MOTION_ID::F_RUN_S_R3, MOTION_ID::F_RUN_S_L2,
                                     MOTION_ID::F_RUN_S_R2};
    const bool isStanding = now_ == MOTION_ID::F_IDLE || now_ == MOTION_ID::F_WALK || now_ == MOTION_ID::F_RUN_E_L ||
                            now_ == MOTION_ID::F_RUN_E_R;
    if (id == MOTION_ID::F_RUN && isStanding) {
        fadeTime = kFineFadeTime;
        // The table follows the order of eRequireMotion: None is 0 and gives the plain run,
        // Run_Left is 5 and gives F_RUN_S_L2. Change both together.
        return kStarts[static_cast<std::size_t>(RequireMotion)];
    }
    // A walk asked for during a run or one of its steps is dropped, and the motion carries on.
    if (id == MOTION_ID::F_WALK && IsBetween(now_, MOTION_ID::F_RUN, MOTION_ID::F_RUN_E_R))
        return std::nullopt;
    if (id == MOTION_ID::F_IDLE && IsBetween(now_, MOTION_ID::F_RUN, MOTION_ID::F_RUN_S_R3)) {
        fadeTime = kFineFadeTime;
        return MOTION_ID::F_RUN_E_L;
    }
    return id;
}

void MotionController::OnFrame() {
    // Emptied before playing, or the same motion would begin again in each frame.
    const Request request = std::exchange(request_, {});
    if (request.id) {
        PlayMotion(*request.id, request.fadeTime, request.animationSpeed);
        return OnPlayMotion.Raise(*request.id);
    }
    if (!IsBetween(now_, MOTION_ID::F_RUN_S_L1, MOTION_ID::F_RUN_E_R) || !IsAtItsEnd())
        return;
    const bool hasStarted = *now_ <= MOTION_ID::F_RUN_S_R3;
    PlayMotion(hasStarted ? MOTION_ID::F_RUN : MOTION_ID::F_IDLE, kFineFadeTime, state_->speed);
}

bool MotionController::IsAtItsEnd() const {
    // A state that is no longer enabled counts as ended, whatever its time says.
    return state_ && (!state_->enabled || state_->time >= state_->Length());
}

// ---- Playing

void MotionController::PlayMotion(MOTION_ID id, float fadeTime, float animationSpeed) {
    const Ref<AnimationState> state = GetAnimationState(id);
    // Without a clip, the motion before stays the current one.
    if (!state)
        return;
    // Must come before speed_ and state_ change: it gives the old motion its own speed back, which
    // a pause may have set to 0.
    RestartMotion();
    speed_ = state->speed = animationSpeed;
    state->time = 0;
    state_ = state;
    now_ = id;
    Clips().CrossFade(state->name, Clips().IsPlaying() ? fadeTime : 0);
}

void MotionController::InstantPlayMotion(MOTION_ID id, float fadeTime, float animationSpeed) {
    PlayMotion(id, fadeTime, animationSpeed);
    // Puts the model into the pose now instead of with the next update of the animation.
    Clips().Sample();
}

void MotionController::ChangeAnimationSpeed(float animationSpeed) {
    // A motion that still waits gets the new speed too, or it would begin with its old one.
    request_.animationSpeed = animationSpeed;
    if (speed_ != animationSpeed && state_)
        state_->speed = animationSpeed;
    speed_ = animationSpeed;
}

void MotionController::PauseMotion(std::optional<float> time) {
    if (!state_)
        return;
    // A waiting request would begin with the next frame and end the pause. speed_ stays as it is,
    // for RestartMotion.
    request_.id.reset();
    state_->speed = 0;
    if (time)
        state_->time = *time;
}
void MotionController::RestartMotion() {
    if (state_)
        state_->speed = speed_;
}

bool MotionController::IsNowPlayingMotion(MOTION_ID id) {
    return request_.id == id || (now_ == id && IsAnimationPlaying());
}
bool MotionController::IsAnimationPlaying() {
    // A clamped clip holds its last pose and can count as playing for good, so its time decides.
    if (state_ && state_->wrap == WrapMode::ClampForever)
        return state_->time < state_->Length();
    return Clips().IsPlaying();
}

// ---- Motions

Ref<AnimationState> MotionController::GetAnimationState(MOTION_ID id) {
    return Clips().GetState(MOTION_ID_Strings::ToString(id));
}
float MotionController::GetMotionTime(MOTION_ID id) {
    const auto state = GetAnimationState(id);
    return state ? state->Length() : 0;
}

bool MotionController::RegisterMotion(MOTION_ID id) {
    if (IsExistMotionClip(id))
        return true;
    const auto clip = motionLoader ? motionLoader->LoadMotion(id) : nullptr;
    if (!clip)
        return false;
    const std::string name = MOTION_ID_Strings::ToString(id);
    Clips().AddClip(clip, name);
    // Set on the state of this model, not on the clip, which others may share.
    if (clip->wrap == WrapMode::Default)  // it stands still in its last pose
        Clips().GetState(name)->wrap = WrapMode::ClampForever;
    return true;
}

Routine MotionController::LoadMotions(MotionIds ids) {
    std::erase_if(ids, [this](MOTION_ID id) { return IsExistMotionClip(id); });
    if (ids.empty() || !motionLoader)
        co_return;
    co_await motionLoader->PreloadMotionAsync(ids);
    // What the store couldn't give is left out silently; ask IsExistMotionClip afterwards.
    for (const MOTION_ID id : ids)
        RegisterMotion(id);
}
