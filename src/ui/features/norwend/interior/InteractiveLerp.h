#pragma once
#include <limits>

#include "engine/Maths.h"

// A value of a view on its way from one place to another.
class InteractiveLerp {
public:
    static constexpr float kAtOnce = std::numeric_limits<float>::max();  // a speed: it is there with the next frame

    Vector3 Start, End;
    float Speed = 0;  // ways a second
    float NowTime = 1;

    explicit InteractiveLerp(Vector3 value = {}) : Start(value), End(value) {}
    void Reset(Vector3 value) {
        Start = End = value;
        NowTime = 1;
    }
    void Set(Vector3 start, Vector3 end, float speed) {
        Start = start;
        End = end;
        Speed = speed;
        NowTime = 0;
    }
    void Set(Vector3 end, float speed) { Set(Get(), end, speed); }
    Vector3 Get() const { return Lerp(Start, End, Maths::Clamp01(NowTime)); }
    bool Advance(float seconds) {  // false: it rests
        if (NowTime >= 1)
            return false;
        NowTime += seconds * Speed;
        return true;
    }
};
