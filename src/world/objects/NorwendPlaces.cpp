/*
 * Finds a spot where a body of a given radius can stand, by ray casts from above and sphere
 * overlaps. Near lists candidates, sorts them by their distance to the wanted place and gives them
 * to RoomAt until one passes. RoomAt has FreeGround test the middle and a ring of points, and
 * gathers the colliders that carry them, since only those may touch the body.
 */
#include "NorwendPlaces.h"

#include <algorithm>
#include <vector>

#include "core/LayerUtility.h"
#include "engine/Contains.h"
#include "engine/Physics.h"

namespace Norwend::Zoz {

static constexpr float kSky = 60;  // above everything that stands in a place

// Nothing stands there: what is highest is what carries all, or lies flat on it. `carrying` learns what that is.
static std::optional<Vector3> FreeGround(Vector3 place, std::vector<Ref<Collider>>& carrying) {
    constexpr float kFlat = 0.25f, kWet = 0.05f;
    const Ray ray{Vector3(place.x, place.y + kSky, place.z), {0, -1, 0}};
    const auto hits = Physics::RaycastAll(ray, Physics::kEndless, LayerUtility::MapCollision);
    // Counts on the hits coming from the top down: a slab 0.2 above the ground passes, a roof 3
    // above it doesn't.
    if (hits.empty() || hits.front().point.y - hits.back().point.y > kFlat)
        return std::nullopt;
    for (const auto& hit : hits)
        carrying.push_back(hit.collider);
    const Vector3 ground = hits.front().point;
    // The ray ends 0.05 short of the ground, so a thinner film of water is let through.
    const auto water = Physics::Raycast(ray, kSky + place.y - ground.y - kWet, LayerUtility::Water.Mask());
    return water ? std::nullopt : std::optional(ground);
}

std::optional<Vector3> NorwendPlaces::RoomAt(Vector3 place, float bodyRadius) {
    constexpr float kLonger = 1.25f, kWithOx = 1.5f;  // than broad
    constexpr float kBump = 0.4f, kSteep = 0.5f;
    constexpr int kHalfRound = 4;
    std::vector<Ref<Collider>> carrying;
    const auto ground = FreeGround(place, carrying);
    if (!ground)
        return std::nullopt;
    // Four turns of 45 degrees with two opposite points each make eight points around the middle.
    for (int i = 0; i < kHalfRound; ++i) {
        const auto turn = Quaternion::Euler(0, 180.0f / kHalfRound * static_cast<float>(i), 0);
        const Vector3 aside = turn * Vector3(0, 0, bodyRadius * kLonger);
        const auto one = FreeGround(*ground + aside, carrying), other = FreeGround(*ground - aside, carrying);
        if (!one || !other || std::abs(one->y - other->y) > 2 * bodyRadius * kSteep ||
            std::abs((one->y + other->y) / 2 - ground->y) > kBump)
            return std::nullopt;
    }
    // Whoever lives there, what stands between these, and where nobody may go.
    const Vector3 middle = *ground + Vector3(0, bodyRadius / 2, 0);
    // Bodies are kept off by one and a half times the radius, obstacles below only by the radius
    // itself.
    if (!Physics::OverlapSphere(middle, bodyRadius * kWithOx, LayerUtility::Enemy.Mask()).empty())
        return std::nullopt;
    const auto near = Physics::OverlapSphere(middle, bodyRadius, LayerUtility::MapCollisionForPhoto);
    // The sphere's middle is only half a radius up, so it reaches into the ground; without
    // `carrying` the ground would count as an obstacle.
    const bool isFree = std::ranges::all_of(near, [&](const auto& one) { return Contains(carrying, one); });
    return isFree ? ground : std::nullopt;
}

std::optional<Vector3> NorwendPlaces::Near(Vector3 owner, Vector3 wanted, float bodyRadius) {
    constexpr float kNearest = 6, kFurthest = 40, kStep = 3;
    constexpr int kDirections = 16;
    std::vector<Vector3> places{wanted};
    for (float away = kNearest; away <= kFurthest; away += kStep)
        for (int i = 0; i < kDirections; ++i)
            places.push_back(owner + Quaternion::Euler(0, 360.0f / kDirections * static_cast<float>(i), 0) *
                                         Vector3(0, 0, away));
    // The wanted place has distance 0 and is tried first; equals keep the order in which they were
    // listed.
    std::ranges::stable_sort(places, {}, [&](Vector3 place) { return (place - wanted).SquaredLength(); });
    for (const Vector3 place : places)
        if (const auto ground = RoomAt(place, bodyRadius))
            return ground;
    return std::nullopt;
}

}  // namespace Norwend::Zoz
