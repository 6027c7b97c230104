/*
 * Plain arithmetic on floats, angles, vectors, turns, colors and boxes. Nothing is remembered
 * between calls; SmoothDamp leaves its velocity with the caller. The angle helpers rest on Repeat
 * and DeltaAngle, the turns on AngleAxis, FromTo and the quaternion product, and growing a box on
 * Bounds::Between. Vectors too short to normalize become zero, and turns made from them become the
 * identity, so callers get a usable value instead of NaN.
 */
#include "Maths.h"

#include <algorithm>

namespace Maths {

// The range may run downwards: from 10 to 0, the value 4 gives -6 / -10 = 0.6. An empty range
// gives 0 instead of dividing by zero.
float InverseLerp(float from, float to, float value) {
    return from == to ? 0.0f : Clamp01((value - from) / (to - from));
}

// Rounding down, not towards zero, folds negatives upwards: -90 with length 360 is -90 + 360 =
// 270. The clamp catches rounding errors of the product. length must not be 0.
float Repeat(float value, float length) {
    return Clamp(value - std::floor(value / length) * length, 0.0f, length);
}

// From 10 to 350 the folded difference is 340, over half a turn, so it becomes -20. Exactly half a
// turn stays +180.
float DeltaAngle(float from, float to) {
    const float delta = Repeat(to - from, 360.0f);
    return delta > 180.0f ? delta - 360.0f : delta;
}

// The result is not folded back: from 350 to 10 at 0.75 it is 350 + 15 = 365.
float LerpAngle(float from, float to, float t) {
    return from + DeltaAngle(from, to) * Clamp01(t);
}

float MoveTowards(float from, float to, float step) {
    return std::fabs(to - from) <= step ? to : from + (to > from ? step : -step);
}

// Steps towards from + delta instead of to, so 350 reaches 10 by way of 355 and not down through
// 180. On arrival it returns to itself; before that the result can lie outside 0 to 360.
float MoveTowardsAngle(float from, float to, float step) {
    const float delta = DeltaAngle(from, to);
    return std::fabs(delta) <= step ? to : MoveTowards(from, from + delta, step);
}

// Moves one time step along a critically damped spring whose stiffness follows from smoothTime. A
// larger smoothTime means a slower approach.
float SmoothDamp(float from, float to, float& velocity, float smoothTime, float maxSpeed, float seconds) {
    // No time has passed, so velocity stays as it is too.
    if (seconds <= 0.0f)
        return from;
    smoothTime = std::max(0.0001f, smoothTime);
    const float omega = 2.0f / smoothTime;
    const float x = omega * seconds;
    const float decay = 1.0f / (1.0f + x + 0.48f * x * x + 0.235f * x * x * x);
    // Limits the speed by shortening the gap the spring sees: with maxSpeed 10 and smoothTime 0.5,
    // a gap of 20 counts as 5, and end lies 5 away from from.
    const float longest = maxSpeed * smoothTime;
    const float change = Clamp(from - to, -longest, longest);
    const float end = from - change;
    const float pull = (velocity + omega * change) * seconds;
    velocity = (velocity - omega * pull) * decay;
    float result = end + (change + pull) * decay;
    // Compares with the real target, not with the shortened end. Clearing velocity keeps the next
    // call from swinging on.
    if ((to - from > 0.0f) == (result > to)) {  // never past the target
        result = to;
        velocity = 0.0f;
    }
    return result;
}

// Rounds in the current floating point mode, by default 2.5 to 2 and 3.5 to 4.
int RoundToInt(float value) {
    return static_cast<int>(std::nearbyint(value));
}

}  // namespace Maths

using Maths::Clamp;
using Maths::Clamp01;

Vector2 Vector2::Normalized() const {
    const float length = Length();
    return length > 1e-5f ? *this / length : Vector2{};
}

Vector3 Vector3::Normalized() const {
    const float length = Length();
    return length > 1e-5f ? *this / length : Vector3{};
}

float Dot(Vector2 a, Vector2 b) {
    return a.x * b.x + a.y * b.y;
}

float Dot(Vector3 a, Vector3 b) {
    return a.x * b.x + a.y * b.y + a.z * b.z;
}

Vector3 Cross(Vector3 a, Vector3 b) {
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}

Vector3 Scale(Vector3 a, Vector3 b) {
    return {a.x * b.x, a.y * b.y, a.z * b.z};
}

float Distance(Vector2 a, Vector2 b) {
    return (a - b).Length();
}

float Distance(Vector3 a, Vector3 b) {
    return (a - b).Length();
}

float Angle(Vector3 a, Vector3 b) {
    const float lengths = std::sqrt(a.SquaredLength() * b.SquaredLength());
    if (lengths < 1e-15f)
        return 0.0f;
    // Rounding can push the cosine of parallel vectors slightly past 1, where acos would return
    // NaN.
    return std::acos(Clamp(Dot(a, b) / lengths, -1.0f, 1.0f)) * Maths::kRadiansToDegrees;
}

// The axis only decides the sign: from forward to right about up the cross product points up, so
// the result is +90.
float SignedAngle(Vector3 a, Vector3 b, Vector3 axis) {
    const float angle = Angle(a, b);
    return Dot(axis, Cross(a, b)) < 0.0f ? -angle : angle;
}

Vector2 Lerp(Vector2 a, Vector2 b, float t) {
    return a + (b - a) * Clamp01(t);
}

Vector3 Lerp(Vector3 a, Vector3 b, float t) {
    return a + (b - a) * Clamp01(t);
}

// Turns the direction and blends the length separately: halfway from (2, 0, 0) to (0, 0, 4) lies
// at 45 degrees with length 3. Without a direction at either end it falls back to the straight
// blend.
Vector3 Slerp(Vector3 a, Vector3 b, float t) {
    t = Clamp01(t);
    const float lengthA = a.Length(), lengthB = b.Length();
    if (lengthA < 1e-5f || lengthB < 1e-5f)
        return Lerp(a, b, t);
    const Quaternion turn = Slerp(Quaternion{}, Quaternion::FromTo(a, b), t);
    return turn * (a / lengthA) * Maths::Lerp(lengthA, lengthB, t);
}

Vector3 MoveTowards(Vector3 from, Vector3 to, float step) {
    const Vector3 way = to - from;
    const float length = way.Length();
    // The test for 0 matters when step is negative, since the first test then lets a zero length
    // through to the division.
    return length <= step || length == 0.0f ? to : from + way / length * step;
}

// Dividing by the squared length allows a normal of any length.
Vector3 ProjectOnPlane(Vector3 vector, Vector3 normal) {
    const float square = normal.SquaredLength();
    return square < 1e-15f ? vector : vector - normal * (Dot(vector, normal) / square);
}

Quaternion Quaternion::AngleAxis(float angle, Vector3 axis) {
    const float half = angle * 0.5f * Maths::kDegreesToRadians;
    const Vector3 part = axis.Normalized() * std::sin(half);
    return part.SquaredLength() == 0.0f ? Quaternion{} : Quaternion{part.x, part.y, part.z, std::cos(half)};
}

Quaternion Quaternion::Euler(float pitch, float yaw, float roll) {
    return AngleAxis(yaw, Vector3::Up()) * AngleAxis(pitch, Vector3::Right()) * AngleAxis(roll, Vector3::Forward());
}

Quaternion Quaternion::Look(Vector3 forward, Vector3 up) {
    const Vector3 z = forward.Normalized();
    if (z.SquaredLength() == 0.0f)
        return {};
    // Both inputs of the next product are unit length and at right angles, so y needs no
    // normalizing.
    Vector3 x = Cross(up, z).Normalized();
    if (x.SquaredLength() == 0.0f)  // straight up or down
        return FromTo(Vector3::Forward(), z);
    const Vector3 y = Cross(z, x);
    // From the matrix with the columns x, y, z; the largest part first keeps it exact.
    const float trace = x.x + y.y + z.z;
    // Here s is 4w. Looking forward gives trace 3, s = 4 and w = 1. Looking back gives trace -1
    // and ends in the y branch with y = 1, w = 0, half a turn about up.
    if (trace > 0.0f) {
        const float s = std::sqrt(trace + 1.0f) * 2.0f;
        return {(y.z - z.y) / s, (z.x - x.z) / s, (x.y - y.x) / s, 0.25f * s};
    }
    if (x.x > y.y && x.x > z.z) {
        const float s = std::sqrt(1.0f + x.x - y.y - z.z) * 2.0f;
        return {0.25f * s, (y.x + x.y) / s, (z.x + x.z) / s, (y.z - z.y) / s};
    }
    if (y.y > z.z) {
        const float s = std::sqrt(1.0f + y.y - x.x - z.z) * 2.0f;
        return {(y.x + x.y) / s, 0.25f * s, (z.y + y.z) / s, (z.x - x.z) / s};
    }
    const float s = std::sqrt(1.0f + z.z - x.x - y.y) * 2.0f;
    return {(z.x + x.z) / s, (z.y + y.z) / s, 0.25f * s, (x.y - y.x) / s};
}

// Cross product and 1 + dot are in the ratio of sine and cosine of half the angle, so normalizing
// is enough. At 90 degrees both are 1, which become 0.707 each. For opposite vectors both vanish,
// hence the separate case.
Quaternion Quaternion::FromTo(Vector3 from, Vector3 to) {
    const Vector3 a = from.Normalized(), b = to.Normalized();
    const float dot = Dot(a, b);
    if (dot < -0.999999f) {  // half a turn, about any axis across
        // Right is no use for a vector that lies nearly along it, as their cross product would be
        // almost zero.
        const Vector3 axis = Cross(std::fabs(a.x) < 0.9f ? Vector3::Right() : Vector3::Up(), a);
        return AngleAxis(180.0f, axis);
    }
    const Vector3 axis = Cross(a, b);
    return Quaternion{axis.x, axis.y, axis.z, 1.0f + dot}.Normalized();
}

// Undoes Euler, and expects a unit quaternion.
Vector3 Quaternion::Angles() const {
    const float sine = 2.0f * (w * x - y * z);
    float pitch, yaw, roll;
    // Here the arguments of both atan2 calls below approach zero, and yaw and roll can't be told
    // apart.
    if (std::fabs(sine) > 0.999999f) {  // looking straight up or down: all turning counts as yaw
        pitch = std::copysign(90.0f, sine);
        yaw = 2.0f * std::atan2(y, w) * Maths::kRadiansToDegrees;
        roll = 0.0f;
    } else {
        pitch = std::asin(sine) * Maths::kRadiansToDegrees;
        yaw = std::atan2(2.0f * (w * y + x * z), 1.0f - 2.0f * (x * x + y * y)) * Maths::kRadiansToDegrees;
        roll = std::atan2(2.0f * (w * z + x * y), 1.0f - 2.0f * (x * x + z * z)) * Maths::kRadiansToDegrees;
    }
    constexpr float kRounding = 0.001f;  // what is hardly below 0 is no whole turn
    const auto positive = [](float angle) { return angle < -kRounding ? angle + 360.0f : std::max(angle, 0.0f); };
    return {positive(pitch), positive(yaw), positive(roll)};
}

Quaternion Quaternion::Normalized() const {
    const float length = std::sqrt(x * x + y * y + z * z + w * w);
    return length < 1e-10f ? Quaternion{} : Quaternion{x / length, y / length, z / length, w / length};
}

Quaternion operator*(const Quaternion& a, const Quaternion& b) {
    return {a.w * b.x + a.x * b.w + a.y * b.z - a.z * b.y, a.w * b.y + a.y * b.w + a.z * b.x - a.x * b.z,
            a.w * b.z + a.z * b.w + a.x * b.y - a.y * b.x, a.w * b.w - a.x * b.x - a.y * b.y - a.z * b.z};
}

// Gives the same as q * v * inverse of q for a unit q, with two cross products instead of two
// quaternion products.
Vector3 operator*(const Quaternion& q, Vector3 v) {
    const Vector3 axis{q.x, q.y, q.z};
    const Vector3 t = Cross(axis, v) * 2.0f;
    return v + t * q.w + Cross(axis, t);
}

static float Dot(const Quaternion& a, const Quaternion& b) {
    return a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w;
}

// Turns less than about 0.16 degrees apart are equal. q and -q are the same turn but compare as
// different, while Angle gives 0 for them.
bool operator==(const Quaternion& a, const Quaternion& b) {
    return Dot(a, b) > 0.999999f;
}

float Angle(const Quaternion& a, const Quaternion& b) {
    const float dot = std::min(std::fabs(Dot(a, b)), 1.0f);
    return dot > 0.999999f ? 0.0f : std::acos(dot) * 2.0f * Maths::kRadiansToDegrees;
}

Quaternion Slerp(const Quaternion& a, const Quaternion& b, float t) {
    t = Clamp01(t);
    float dot = Dot(a, b);
    const float sign = dot < 0.0f ? -1.0f : 1.0f;  // the short way
    dot *= sign;
    float partA = 1.0f - t, partB = t;
    // For nearly equal turns the sine goes to zero, so the plain weights stay; normalizing at the
    // end makes up for the lost length.
    if (dot < 0.9995f) {
        const float angle = std::acos(dot), sine = std::sin(angle);
        partA = std::sin(partA * angle) / sine;
        partB = std::sin(partB * angle) / sine;
    }
    partB *= sign;
    return Quaternion{a.x * partA + b.x * partB, a.y * partA + b.y * partB, a.z * partA + b.z * partB,
                      a.w * partA + b.w * partB}
        .Normalized();
}

// A step of 10 on an angle of 40 is t = 0.25. Longer steps than the angle are clamped to 1 by
// Slerp and so stop at the target.
Quaternion RotateTowards(const Quaternion& from, const Quaternion& to, float step) {
    const float angle = Angle(from, to);
    return angle == 0.0f ? to : Slerp(from, to, step / angle);
}

Color Lerp(const Color& a, const Color& b, float t) {
    t = Clamp01(t);
    return {a.r + (b.r - a.r) * t, a.g + (b.g - a.g) * t, a.b + (b.b - a.b) * t, a.a + (b.a - a.a) * t};
}

// Takes any two opposite corners in any order, since the absolute values keep extents from going
// negative.
Bounds Bounds::Between(Vector3 a, Vector3 b) {
    const Vector3 half = (b - a) * 0.5f;
    return {(a + b) * 0.5f, {std::fabs(half.x), std::fabs(half.y), std::fabs(half.z)}};
}

bool Bounds::Contains(Vector3 p) const {
    const Vector3 d = p - center;
    return std::fabs(d.x) <= extents.x && std::fabs(d.y) <= extents.y && std::fabs(d.z) <= extents.z;
}

// Boxes that merely touch count as meeting.
bool Bounds::Intersects(const Bounds& o) const {
    const Vector3 d = o.center - center, reach = extents + o.extents;
    return std::fabs(d.x) <= reach.x && std::fabs(d.y) <= reach.y && std::fabs(d.z) <= reach.z;
}

Vector3 Bounds::ClosestPoint(Vector3 p) const {
    const Vector3 low = Min(), high = Max();
    return {Clamp(p.x, low.x, high.x), Clamp(p.y, low.y, high.y), Clamp(p.z, low.z, high.z)};
}

void Bounds::Include(Vector3 p) {
    const Vector3 low = Min(), high = Max();
    *this = Between({std::min(low.x, p.x), std::min(low.y, p.y), std::min(low.z, p.z)},
                    {std::max(high.x, p.x), std::max(high.y, p.y), std::max(high.z, p.z)});
}

// Two opposite corners are enough, because both boxes lie along the axes.
void Bounds::Include(const Bounds& other) {
    Include(other.Min());
    Include(other.Max());
}
