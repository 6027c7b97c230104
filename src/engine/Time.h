#pragma once
#include <cstdint>

// The clock of the running scene. Tests step it by hand.
struct Clock {
    float delta = 0;          // scaled seconds of this frame
    double now = 0;           // scaled seconds since the start
    float unscaledDelta = 0;  // real seconds of this frame
    double unscaledNow = 0;
    float smoothDelta = 0;  // scaled, without the jumps
    float scale = 1;
    float physicsStep = 0.02f;
    double physicsNow = 0;  // how far the physics steps have come
    std::int64_t frame = 0;
    int targetRate = 60;  // frames a second, for whoever runs the loop
    int fixedRate = 0;    // above 0, each frame counts as one of so many a second, however long it took
};

// What game code asks: Time::Delta(), Time::Now().
namespace Time {

Clock& GetClock();  // of the current scene

inline float Delta() {
    return GetClock().delta;
}
inline double Now() {
    return GetClock().now;
}
inline float UnscaledDelta() {
    return GetClock().unscaledDelta;
}
inline double UnscaledNow() {
    return GetClock().unscaledNow;
}
inline float SmoothDelta() {
    return GetClock().smoothDelta;
}
inline float PhysicsStep() {
    return GetClock().physicsStep;
}
inline std::int64_t Frame() {
    return GetClock().frame;
}
inline float Scale() {
    return GetClock().scale;
}
inline void SetScale(float scale) {
    GetClock().scale = scale < 0 ? 0 : scale;
}

}  // namespace Time
