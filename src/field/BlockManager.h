#pragma once
#include <optional>

#include "engine/Maths.h"

class NorwendObjectData;

namespace Norwend::Zoz {

// The blocks that the field is made of.
struct BlockManager {
    // How far an object gets on its way along a ray: the point where something is in its way.
    static std::optional<Vector3> MoveRaycast(const NorwendObjectData& moveTarget, Vector3 position, const Ray& ray,
                                              float rayMaxDistance, int addFirstLayerMask = 0);
};

}  // namespace Norwend::Zoz
