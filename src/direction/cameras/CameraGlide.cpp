/*
 * Turns the last strong step of a drag into a glide: Push keeps the step and a duration, LetGo
 * cancels it if the push is too old, and Step hands out smaller and smaller steps while the time
 * runs down.
 */
#include "CameraGlide.h"

#include "direction/cameras/CameraAttributeHolder.h"
#include "engine/Time.h"

void CameraGlide::Push(Vector3 step, const CameraAttributeHolder& attribute) {
    // Compared with the squared length; a weaker step leaves the earlier push and its frame as
    // they were.
    if (step.SquaredLength() <= attribute.MomentumScrollThreshold)
        return;
    pushedFrame_ = Time::Frame();
    step_ = step * attribute.MoveLerpSpeed;
    time_ = Maths::Lerp(attribute.MomentumScrollDurationMin, attribute.MomentumScrollDurationMax,
                        step.Length() * attribute.MomentumScrollThreshold);
}

void CameraGlide::LetGo() {
    constexpr int kJustNow = 2;  // frames
    // Pushed in frame 100, it still glides if let go in 102, but not in 103.
    if (Time::Frame() - pushedFrame_ > kJustNow)
        Stop();
}

Vector3 CameraGlide::Step(float seconds) {
    constexpr float kSlower = 0.89f;
    time_ -= seconds;
    // Shrinks with each call, not with the seconds: a step of 1 gives 0.89, then about 0.79.
    return step_ *= kSlower;
}
