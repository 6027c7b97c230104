/*
 * Small value types for positions, turns, colors and areas, with the arithmetic that works on
 * them. They are copied freely and own nothing. Positions and directions are vectors, turns are
 * unit quaternions, and Pose puts both together with a scale. Euler and Angles convert between
 * quaternions and degrees, while the trigonometry inside uses radians through the two factors.
 * Vectors and quaternions compare with a tolerance; the other types that have a comparison compare
 * exactly.
 */
#pragma once
#include <cmath>

// Left-handed: x right, y up, z forward. Angles are degrees; positive yaw turns +z towards +x, positive pitch looks
// down.

namespace Maths {

// The float nearest to pi, a hair above the true value.
inline constexpr float kPi = 3.14159274f;
inline constexpr float kDegreesToRadians = kPi / 180.0f;
inline constexpr float kRadiansToDegrees = 180.0f / kPi;

// low must not be above high. A NaN passes through, because both comparisons are false for it.
inline float Clamp(float value, float low, float high) {
    return value < low ? low : value > high ? high : value;
}
inline float Clamp01(float value) {
    return Clamp(value, 0.0f, 1.0f);
}
// t outside 0 to 1 stops at the ends, so this can't be used to extrapolate.
inline float Lerp(float from, float to, float t) {
    return from + (to - from) * Clamp01(t);
}
float InverseLerp(float from, float to, float value);
float Repeat(float value, float length);              // value folded into [0, length)
float DeltaAngle(float from, float to);               // the short way round, -180 to 180
float LerpAngle(float from, float to, float t);       // the short way round
float MoveTowards(float from, float to, float step);  // never past the end
float MoveTowardsAngle(float from, float to, float step);
// Follows a target like a damped spring: velocity is the caller's to keep between calls.
float SmoothDamp(float from, float to, float& velocity, float smoothTime, float maxSpeed, float seconds);
int RoundToInt(float value);  // halves to the even neighbour

}  // namespace Maths

// Starts as zero, and can be filled with braces in the order x, y.
struct Vector2 {
    float x = 0, y = 0;

    float Length() const { return std::sqrt(x * x + y * y); }
    float SquaredLength() const { return x * x + y * y; }
    Vector2 Normalized() const;
    // The braces work out both parts from the old values before anything is assigned, so adding a
    // vector to itself is right too.
    Vector2& operator+=(Vector2 o) { return *this = {x + o.x, y + o.y}; }
    Vector2& operator-=(Vector2 o) { return *this = {x - o.x, y - o.y}; }
    friend Vector2 operator+(Vector2 a, Vector2 b) { return {a.x + b.x, a.y + b.y}; }
    friend Vector2 operator-(Vector2 a, Vector2 b) { return {a.x - b.x, a.y - b.y}; }
    friend Vector2 operator-(Vector2 a) { return {-a.x, -a.y}; }
    friend Vector2 operator*(Vector2 a, float f) { return {a.x * f, a.y * f}; }
    friend Vector2 operator*(float f, Vector2 a) { return a * f; }
    friend Vector2 operator/(Vector2 a, float f) { return {a.x / f, a.y / f}; }
    // Equal means closer than 1e-5, as the squared distance is compared with 1e-10. Such equality
    // doesn't carry over from a to b to c, so don't use it for hashing or sorting.
    friend bool operator==(Vector2 a, Vector2 b) { return (a - b).SquaredLength() < 1e-10f; }
};

// Has constructors, unlike Vector2, so that two numbers or a Vector2 also make one, with z = 0.
struct Vector3 {
    float x = 0, y = 0, z = 0;

    constexpr Vector3() = default;
    constexpr Vector3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
    // Implicit, so a Vector2 can be passed wherever a Vector3 is wanted. The way back is explicit
    // because it drops z.
    constexpr Vector3(Vector2 v) : x(v.x), y(v.y) {}
    explicit operator Vector2() const { return {x, y}; }

    static constexpr Vector3 One() { return {1, 1, 1}; }
    static constexpr Vector3 Up() { return {0, 1, 0}; }
    static constexpr Vector3 Forward() { return {0, 0, 1}; }
    static constexpr Vector3 Right() { return {1, 0, 0}; }

    float Length() const { return std::sqrt(SquaredLength()); }
    float SquaredLength() const { return x * x + y * y + z * z; }
    Vector3 Normalized() const;  // zero when the length is 1e-5 or less
    // Drops the height, for distances and directions along the ground. The result is shorter than
    // the original unless y was 0.
    Vector3 Flat() const { return {x, 0, z}; }
    Vector3& operator+=(Vector3 o) { return *this = *this + o; }
    Vector3& operator-=(Vector3 o) { return *this = *this - o; }
    Vector3& operator*=(float f) { return *this = *this * f; }
    friend Vector3 operator+(Vector3 a, Vector3 b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
    friend Vector3 operator-(Vector3 a, Vector3 b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
    friend Vector3 operator-(Vector3 a) { return {-a.x, -a.y, -a.z}; }
    friend Vector3 operator*(Vector3 a, float f) { return {a.x * f, a.y * f, a.z * f}; }
    friend Vector3 operator*(float f, Vector3 a) { return a * f; }
    friend Vector3 operator/(Vector3 a, float f) { return {a.x / f, a.y / f, a.z / f}; }
    // The same tolerance of 1e-5 as for Vector2; a vector holding NaN equals nothing, not even
    // itself.
    friend bool operator==(Vector3 a, Vector3 b) { return (a - b).SquaredLength() < 1e-10f; }
};

float Dot(Vector2 a, Vector2 b);
float Dot(Vector3 a, Vector3 b);
Vector3 Cross(Vector3 a, Vector3 b);
Vector3 Scale(Vector3 a, Vector3 b);  // component by component
float Distance(Vector2 a, Vector2 b);
float Distance(Vector3 a, Vector3 b);
float Angle(Vector3 a, Vector3 b);                      // 0 to 180
float SignedAngle(Vector3 a, Vector3 b, Vector3 axis);  // positive clockwise, seen against the axis
Vector2 Lerp(Vector2 a, Vector2 b, float t);
Vector3 Lerp(Vector3 a, Vector3 b, float t);
Vector3 Slerp(Vector3 a, Vector3 b, float t);
Vector3 MoveTowards(Vector3 from, Vector3 to, float step);
Vector3 ProjectOnPlane(Vector3 vector, Vector3 normal);

// Compares exactly, without the tolerance of the shorter vectors.
struct Vector4 {
    float x = 0, y = 0, z = 0, w = 0;
    friend bool operator==(const Vector4&, const Vector4&) = default;
};

// A turn. The methods expect unit length, which products lose little by little through rounding;
// Normalized restores it after long chains. The default is the identity, no turn at all.
struct Quaternion {
    float x = 0, y = 0, z = 0, w = 1;

    static Quaternion Euler(float pitch, float yaw, float roll);  // roll first, then pitch, then yaw
    // Takes the angles in the order in which Angles returns them: x is pitch, y yaw, z roll.
    static Quaternion Euler(Vector3 angles) { return Euler(angles.x, angles.y, angles.z); }
    // The axis may have any length; a zero axis gives the identity.
    static Quaternion AngleAxis(float angle, Vector3 axis);
    static Quaternion Look(Vector3 forward, Vector3 up = Vector3::Up());  // identity for a zero direction
    static Quaternion FromTo(Vector3 from, Vector3 to);

    Vector3 Angles() const;  // pitch, yaw, roll, each 0 to 360
    // Only right for unit length, where reversing the axis undoes the turn; otherwise the length
    // would have to be divided out.
    Quaternion Inverse() const { return {-x, -y, -z, w}; }
    Quaternion Normalized() const;
    friend Quaternion operator*(const Quaternion& a, const Quaternion& b);  // first b, then a
    friend Vector3 operator*(const Quaternion& q, Vector3 v);
    friend bool operator==(const Quaternion& a, const Quaternion& b);
};

float Angle(const Quaternion& a, const Quaternion& b);
Quaternion Slerp(const Quaternion& a, const Quaternion& b, float t);
Quaternion RotateTowards(const Quaternion& from, const Quaternion& to, float step);

// Opaque white by default, so multiplying by an untouched color changes nothing. Parts are meant
// as 0 to 1, but nothing clamps them.
struct Color {
    float r = 1, g = 1, b = 1, a = 1;

    static constexpr Color White() { return {}; }
    static constexpr Color Black() { return {0, 0, 0, 1}; }
    static constexpr Color Gray() { return {0.5f, 0.5f, 0.5f, 1}; }
    static constexpr Color Clear() { return {0, 0, 0, 0}; }
    friend bool operator==(const Color&, const Color&) = default;
};

Color Lerp(const Color& a, const Color& b, float t);

struct Bounds {               // a box along the axes
    // extents must not be negative: Contains would then be false for every point, and Min would
    // lie above Max.
    Vector3 center, extents;  // extents: half the size

    static Bounds Between(Vector3 a, Vector3 b);
    Vector3 Min() const { return center - extents; }
    Vector3 Max() const { return center + extents; }
    Vector3 Size() const { return extents * 2; }
    // The faces belong to the box.
    bool Contains(Vector3 point) const;
    bool Intersects(const Bounds& other) const;
    // A point inside comes back unchanged.
    Vector3 ClosestPoint(Vector3 point) const;
    // Grows the box just enough. A default box is the single point at the origin, so growing from
    // it keeps the origin inside; start from the first point instead.
    void Include(Vector3 point);
    void Include(const Bounds& other);
};

struct Rect {
    float x = 0, y = 0, width = 0, height = 0;
    // The left and lower bounds belong to it, the others don't, so neighbours never share a point:
    // with x = 0 and width = 10, the point 10 is already the next one's. Without width or height
    // it contains nothing.
    bool Contains(Vector2 p) const { return p.x >= x && p.x < x + width && p.y >= y && p.y < y + height; }
    friend bool operator==(const Rect&, const Rect&) = default;
};

struct Ray {
    Vector3 origin, direction;
    // distance counts in lengths of direction, so it is a true distance only when direction has
    // length 1.
    Vector3 At(float distance) const { return origin + direction * distance; }
};

struct Pose {  // where an object is, as seen from its parent or from the world
    Vector3 position;
    Quaternion rotation;
    // One instead of the zero a Vector3 starts with, which would shrink the object to a point.
    Vector3 scale = Vector3::One();
};
