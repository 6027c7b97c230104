/*
 * Gives effects a ray test against the map: OnWake puts CollisionCheck into
 * EffectInstance::collisionCheck, and it fills in hitPosition and hitNormal only when it returns
 * true.
 */
#include "EffectCollisionHelper.h"

#include "core/LayerUtility.h"
#include "engine/ComponentType.h"
#include "engine/Effects.h"
#include "engine/Physics.h"

COMPONENT(EffectCollisionHelper);

void EffectCollisionHelper::OnWake() {
    EffectInstance::collisionCheck = &CollisionCheck;
}

bool EffectCollisionHelper::CollisionCheck(EffectRay& ray) {
    const Vector3 way = ray.end - ray.start;
    const float length = way.Length();
    if (!(length > 0))  // nor for what is no number
        return false;
    // The direction is brought to length 1: (0, -4, 0) becomes (0, -1, 0), with 4 as the reach.
    const auto hit =
        Physics::Raycast({ray.start, way * (1 / length)}, length, Norwend::Zoz::LayerUtility::MapCollision);
    if (!hit)
        return false;
    ray.hitPosition = hit->point;
    ray.hitNormal = hit->normal;
    return true;
}
