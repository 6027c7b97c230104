#include "Physics.h"

#include <algorithm>

#include "PhysicsWorld.h"
#include "Scene.h"

namespace Physics {

namespace {

PhysicsWorld& World() {
    return PhysicsWorld::Now(*currentScene);
}

std::optional<RaycastHit> First(const std::vector<RaycastHit>& hits) {
    return hits.empty() ? std::nullopt : std::optional(hits.front());
}

ColliderForm Ball(Vector3 center, float radius) {
    return {ColliderForm::kSphere, center, {}, {std::max(radius, 0.001f), 0, 0}};
}

}  // namespace

std::optional<RaycastHit> Raycast(const Ray& ray, float length, int layers) {
    return First(World().Raycast(ray, length, {layers}, true));
}

std::vector<RaycastHit> RaycastAll(const Ray& ray, float length, int layers) {
    return World().Raycast(ray, length, {layers}, false);
}

std::optional<RaycastHit> SphereCast(const Ray& ray, float radius, float length, int layers) {
    return First(World().Sweep(Ball(ray.origin, radius), ray.direction, length, {layers}, true));
}

std::vector<RaycastHit> SphereCastAll(const Ray& ray, float radius, float length, int layers) {
    PhysicsWorld& world = World();
    const ColliderForm ball = Ball(ray.origin, radius);
    std::vector<RaycastHit> hits;
    for (const Contact& contact : world.Overlaps(ball, {layers}))
        hits.push_back({ray.origin, -ray.direction.Normalized(), 0, contact.collider});
    const auto touchedAtStart = hits;
    for (const RaycastHit& hit : world.Sweep(ball, ray.direction, length, {layers}, false))
        if (std::none_of(touchedAtStart.begin(), touchedAtStart.end(),
                         [&](const RaycastHit& touched) { return touched.collider == hit.collider; }))
            hits.push_back(hit);
    return hits;
}

std::optional<RaycastHit> BoxCast(const Ray& ray, Vector3 halfSize, const Quaternion& rotation, float length,
                                  int layers) {
    return First(
        World().Sweep({ColliderForm::kBox, ray.origin, rotation, halfSize}, ray.direction, length, {layers}, true));
}

std::vector<Ref<Collider>> OverlapSphere(Vector3 center, float radius, int layers) {
    std::vector<Ref<Collider>> found;
    for (const Contact& contact : World().Overlaps(Ball(center, radius), {layers}))
        found.emplace_back(contact.collider);
    return found;
}

}  // namespace Physics
