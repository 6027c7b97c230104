/*
 * Treats a wagon as a line on the ground with a radius around it, and works out the push that
 * brings one clear of another. It moves nothing itself.
 */
#include "WagonBody.h"

static constexpr float kRadius = 1.35f, kFront = 2.6f, kBack = -1.95f;

WagonBody::WagonBody(Vector3 place, float yaw) {
    const Vector3 ahead = Quaternion::Euler(0, yaw, 0) * Vector3(0, 0, 1);
    // The place is not the middle: the line reaches 2.6 ahead of it and 1.95 behind.
    front_ = place.Flat() + ahead * kFront;
    back_ = place.Flat() + ahead * kBack;
}

static Vector3 NearestOn(Vector3 from, Vector3 to, Vector3 point) {
    const Vector3 way = to - from;
    // Clamping keeps the result between the two ends, so a point beyond the front is measured to
    // the front itself.
    return from + way * Maths::Clamp01(Dot(point - from, way) / way.SquaredLength());
}
// Whether the points lie on both sides of a line.
static bool AreParted(Vector3 from, Vector3 to, Vector3 a, Vector3 b) {
    const Vector3 way = to - from;
    const auto side = [&](Vector3 point) { return way.x * (point.z - from.z) - way.z * (point.x - from.x); };
    return side(a) * side(b) < 0;
}

Vector3 WagonBody::WayOutOf(const WagonBody& other, float gap) const {
    const Vector3 apart = (front_ + back_ - other.front_ - other.back_) / 2;
    // One right through the other, or in its place
    const bool isThrough =
        AreParted(front_, back_, other.front_, other.back_) && AreParted(other.front_, other.back_, front_, back_);
    // Lines that do not cross are closest at one of their four ends, so four tests are enough.
    // Each vector points from the other body to this one.
    Vector3 nearest = front_ - NearestOn(other.front_, other.back_, front_);
    for (const Vector3 way :
         {back_ - NearestOn(other.front_, other.back_, back_), NearestOn(front_, back_, other.front_) - other.front_,
          NearestOn(front_, back_, other.back_) - other.back_})
        if (way.SquaredLength() < nearest.SquaredLength())
            nearest = way;
    // With a gap of 0.3 the lines must be 3 apart: at a distance of 2.6 the push is 0.4 long, and
    // for crossed lines the full 3.
    const float wanted = 2 * kRadius + gap, distance = isThrough ? 0 : nearest.Length();
    if (distance >= wanted)
        return {};
    constexpr float kTooNear = 0.01f;
    const Vector3 out = distance > kTooNear         ? nearest / distance
                        : apart.Length() > kTooNear ? apart.Normalized()
                                                    : Vector3(1, 0, 0);
    return out * (wanted - distance);
}
