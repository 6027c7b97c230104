#pragma once
#include <algorithm>

#include "engine/SceneObject.h"

// The way that a hit drives somebody. However the frames fall, it ends exactly at its destination.
class Push {
public:
    Push(SceneObject& object, Vector3 way, float time);  // never downwards

    void Step(float seconds) { left_ = std::max(left_ - seconds, 0.0f); }
    bool IsOver() const { return left_ <= 0; }
    float Left() const { return left_; }
    float Part() const { return 1 - left_ / time_; }           // of the time
    void Slide() { Move(1 - left_ / time_ * left_ / time_); }  // fast at first
    void Move(float part, float height = 0);                   // of the way

private:
    SceneObject& object_;
    const Vector3 from_;
    Vector3 way_;
    float time_, left_;
};
