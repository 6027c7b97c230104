#pragma once
#include "Assets.h"
#include "Maths.h"

enum class WrapMode { Default, Once, Loop, PingPong, ClampForever };  // Default: as Once

// A recorded movement of an object and what is below it, with calls at certain times. As a file, "NAME.anim":
//
//     length 0.5
//     wrap loop                        once, loop, pingpong or clamp
//     alpha . 0:0 0.3:1                of the object itself, or of a path below it
//     position Body/Arm 0:0/0/0 0.5:10/0/0
//     color Icon 0:1/1/1 0.5:1/0/0     red, green and blue; its alpha stays
//     call 0.2 OnSound 10010           a handler of the object, with a number or text
struct AnimationClip : public Asset {
    enum class Target { Position, Angles, Scale, Alpha, Color };
    struct Key {
        float time;
        Vector3 value;
    };
    struct Curve {
        Target target;
        std::string path;
        std::vector<Key> keys;
        Vector3 At(float time) const;
    };
    struct Call {
        float time;
        std::string handler, text;
        float number = 0;
    };

    float length = 0;
    WrapMode wrap = WrapMode::Default;
    std::vector<Curve> curves;
    std::vector<Call> calls;

    static Shared<AnimationClip> FromText(std::string_view text);  // throws std::runtime_error
};
