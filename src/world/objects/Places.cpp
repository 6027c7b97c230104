/*
 * Casts rays down to the ground and turns ways into angles. Both forms of Yaw end in WithinTurn,
 * which brings the result into one turn.
 */
#include "Places.h"

std::optional<RaycastHit> Places::Below(Vector3 point, float above, float length, int layers) {
    return Physics::Raycast({point + Vector3(0, above, 0), {0, -1, 0}}, length, layers);
}

std::optional<float> Places::Yaw(Vector3 way) {
    const Vector3 flat = way.Flat();
    if (!IsNumber(way) || flat.Length() <= kSamePlace)
        return std::nullopt;
    // With x first, 0 looks along z and 90 along x; the way (-1, 0, 0) gives -90 and so 270.
    return WithinTurn(std::atan2(flat.x, flat.z) * Maths::kRadiansToDegrees);
}
std::optional<float> Places::Yaw(Vector3 from, Vector3 to) {
    return Yaw(to - from);
}

float Places::WithinTurn(float angle) {
    const float within = std::isfinite(angle) ? Maths::Repeat(angle, 360) : 0;
    return within < 360 ? within : 0;  // a little below 0 may be rounded to 360
}

bool Places::IsNumber(Vector3 place) {
    return std::isfinite(place.x) && std::isfinite(place.y) && std::isfinite(place.z);
}
