#pragma once
#include <limits>
#include <optional>
#include <vector>

#include "Collider.h"

struct RaycastHit {
    Vector3 point, normal;  // the normal looks at where the ray came from
    float distance = 0;
    Ref<Collider> collider{};
    int triangleIndex = -1;  // of a mesh

    SceneObject& GetObject() const { return collider->GetObject(); }
};

// What lies where in the world. Everything is found where its object stands at the moment of the question. Layers are
// bits. A length may be endless. Lists begin with the nearest and hold each collider once.
namespace Physics {

inline constexpr int kAllLayers = ~0;
inline constexpr int kDefaultLayers = ~(1 << 2);  // all but the one that rays pass
inline constexpr float kEndless = std::numeric_limits<float>::max();

// A ray doesn't see the box, ball or capsule that it starts in; a mesh has no inside.
std::optional<RaycastHit> Raycast(const Ray& ray, float length = kEndless, int layers = kDefaultLayers);
std::vector<RaycastHit> RaycastAll(const Ray& ray, float length = kEndless, int layers = kDefaultLayers);

// The first hit of a moving ball or box is none that it touches at its start. The list holds those too, at distance 0
// and with the start as their point.
std::optional<RaycastHit> SphereCast(const Ray& ray, float radius, float length = kEndless,
                                     int layers = kDefaultLayers);
std::vector<RaycastHit> SphereCastAll(const Ray& ray, float radius, float length = kEndless,
                                      int layers = kDefaultLayers);
std::optional<RaycastHit> BoxCast(const Ray& ray, Vector3 halfSize, const Quaternion& rotation = {},
                                  float length = kEndless, int layers = kDefaultLayers);

std::vector<Ref<Collider>> OverlapSphere(Vector3 center, float radius, int layers = kDefaultLayers);

}  // namespace Physics
