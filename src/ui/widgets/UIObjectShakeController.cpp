/*
 * Puts an object at a random offset from its remembered place on each frame, until the time runs
 * out or it is hidden and goes back.
 */
#include "UIObjectShakeController.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/Random.h"
#include "engine/Time.h"

COMPONENT(UIObjectShakeController);

void UIObjectShakeController::Shake(float duration, float magnitude) {
    // A shake on top of a running one mustn't take a shaken place for the resting one.
    if (timeLeft_ <= 0)
        rest_ = GetObject().LocalPosition();
    magnitude_ = magnitude;
    timeLeft_ += duration;
}
void UIObjectShakeController::Rest() {
    if (timeLeft_ > 0)
        GetObject().SetLocalPosition(rest_);
    timeLeft_ = 0;
}
void UIObjectShakeController::OnFrame() {
    if (timeLeft_ <= 0)
        return;
    if (timeLeft_ <= Time::Delta())
        return Rest();
    timeLeft_ -= Time::Delta();
    const float most = magnitude_ * timeLeft_, x = Random::Range(-most, most), y = Random::Range(-most, most);
    GetObject().SetLocalPosition(rest_ + Vector3(x, y));
}
