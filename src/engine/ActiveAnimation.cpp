/*
 * Starts a clip in a chosen direction and tells one waiting caller when it ends or its object is
 * hidden. Callers set onFinished after Play, which clears the previous one uncalled.
 */
#include "ActiveAnimation.h"

#include <cmath>

#include "ComponentType.h"

Ref<ActiveAnimation> ActiveAnimation::Play(Animation& animation, const std::string& clip, PlayDirection direction) {
    const auto state = animation.IsShown() ? animation.GetState(clip) : nullptr;
    if (!state)
        return nullptr;
    auto& run = animation.GetObject().Require<ActiveAnimation>();
    run.onFinished = {};
    run.clip_ = state->name;
    run.forward_ = direction == PlayDirection::Toggle ? !run.forward_ : direction == PlayDirection::Forward;
    state->speed = std::copysign(state->speed, run.forward_ ? 1.0f : -1.0f);
    // Already at the end it heads for, the clip starts over: forwards at 0.5 of 0.5 jumps to 0,
    // while 0.2 just goes on.
    if (state->time == (run.forward_ ? state->Length() : 0))
        state->time = run.forward_ ? 0 : state->Length();
    animation.Play(state->name);
    animation.Sample();
    return run;
}

void ActiveAnimation::OnWake() {
    GetObject().Get<Animation>().onFinished.Add(this, &ActiveAnimation::OnClipFinished);
}

void ActiveAnimation::OnHidden() {
    CallOnce(onFinished);
}

void ActiveAnimation::OnClipFinished(const std::string& clip) {
    if (clip == clip_)
        CallOnce(onFinished);
}

COMPONENT(ActiveAnimation);
