#pragma once
#include <cstdint>

#include "engine/Maths.h"

struct CameraAttributeHolder;

// Pushed quickly and let go, the point that a camera looks at goes on for a while, slower and slower.
class CameraGlide {
public:
    void Push(Vector3 step, const CameraAttributeHolder& attribute);  // of a drag, in each frame that has one
    void LetGo();                                                     // it goes on only if it was pushed just now
    void Stop() { time_ = 0; }
    bool IsOn() const { return time_ > 0; }
    Vector3 Step(float seconds);  // of this frame

private:
    Vector3 step_;
    float time_ = 0;                // that is left
    std::int64_t pushedFrame_ = 0;  // the last one
};
