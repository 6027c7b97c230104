/*
 * Computes values that move from min to max along a curve. The time becomes a share, t /
 * totaltime, Shape or a Back curve bends that share, and the result is stretched over the range.
 * Apart from Linear, a curve is written only in its "in" form; Out and InOut derive the other two
 * from it.
 */
#include "EasingFunction.h"

#include <cmath>

#include "engine/Maths.h"

namespace Norwend::Zoz {

namespace {

// Each curve goes from 0 to 1 while `a` does.
using Curve = float (*)(float a);

template <int N>
float Power(float a) {
    // Starts with one factor, so Power<3> multiplies twice more; N must be at least 1.
    float result = a;
    for (int i = 1; i < N; ++i)
        result *= a;
    return result;
}
float Sine(float a) {
    return 1 - std::cos(a * Maths::kPi / 2);
}
float Exponential(float a) {
    // The formula alone would give 2^-10, about 0.001, at 0, and the curve would start with a
    // small jump.
    return a == 0 ? 0 : a == 1 ? 1 : std::pow(2.0f, 10 * (a - 1));
}
float Circle(float a) {
    // Needs a share from -1 to 1; beyond that the root is taken of a negative number and gives
    // NaN.
    return 1 - std::sqrt(1 - a * a);
}
// Swings back before it goes.
struct Back {
    float s;
    // With s = 1, a share of 0.25 gives 0.0625 * (0.5 - 1), about -0.03, which is the swing below
    // the start. At 1 the result is 1 whatever s is.
    float operator()(float a) const { return a * a * ((s + 1) * a - s); }
};
constexpr float kBothWays = 1.525f;  // how much further a curve swings that does it at both ends
float Bounce(float a) {
    constexpr float k = 7.5625f, part = 2.75f;
    const float b = 1 - a;  // from the end, where the bounces are
    // A parabola with its top at b = middle / part and a height there of 1 - floor. Neighbours
    // must meet where the branches change: at b = 1 / part the first arc gives 1 - 1 = 0 and the
    // second 1 - (0.25 + 0.75) = 0.
    const auto arc = [=](float middle, float floor) { return 1 - (k * Power<2>(b - middle / part) + floor); };
    if (b < 1 / part)
        return arc(0, 0);
    if (b < 2 / part)
        return arc(1.5f, 0.75f);
    if (b < 2.5f / part)
        return arc(2.25f, 0.9375f);
    return arc(2.625f, 0.984375f);
}

// The same curve from the other end, and one half of each.
template <class In>
float Out(In in, float a) {
    return 1 - in(1 - a);
}
template <class In>
float InOut(In in, float a) {
    // Each half runs the whole curve at double speed and half height. With Power<2>, 0.25 gives
    // 0.25 / 2 = 0.125 and 0.75 gives 0.75 / 2 + 0.5 = 0.875.
    return a < 0.5f ? in(2 * a) / 2 : Out(in, 2 * a - 1) / 2 + 0.5f;
}

float Shape(EasingFunctionEasingType type, float a) {
    // The order must follow the enum's groups of three, since the index is computed from the
    // type's number.
    static constexpr Curve curves[] = {Power<2>, Power<3>, Power<4>, Power<5>, Sine, Exponential, Circle};
    using enum EasingFunctionEasingType;
    switch (type) {
        case Linear:
            return a;
        case OutBounce:
            return Out(Bounce, a);
        case InBounce:
            return Bounce(a);
        case InOutBounce:
            return InOut(Bounce, a);
        case InBack:
            return Back{1}(a);
        case OutBack:
            return Out(Back{1}, a);
        case InOutBack:
            return InOut(Back{kBothWays}, a);
        default:
            break;
    }
    // Number 7, for example, is curve 2, Power<4>, with remainder 1, so its Out form.
    const auto number = static_cast<std::size_t>(type);  // three for each curve: in, out, both
    const Curve curve = curves[number / 3];
    return number % 3 == 0 ? curve(a) : number % 3 == 1 ? Out(curve, a) : InOut(curve, a);
}

}  // namespace

float EasingFunction::Easing(EasingType type, float t, float totaltime, float min, float max) {
    // A type outside the enum's range gives 0, not min, and never reaches the table in Shape.
    if (type < EasingType::InQuad || type > EasingType::Linear)
        return 0;
    return min + (max - min) * Shape(type, t / totaltime);
}

float EasingFunction::InBack(float t, float totaltime, float max, float min, float s) {
    return min + (max - min) * Back{s}(t / totaltime);
}
float EasingFunction::OutBack(float t, float totaltime, float max, float min, float s) {
    return min + (max - min) * Out(Back{s}, t / totaltime);
}
float EasingFunction::InOutBack(float t, float totaltime, float max, float min, float s) {
    return min + (max - min) * InOut(Back{s * kBothWays}, t / totaltime);
}

}  // namespace Norwend::Zoz
