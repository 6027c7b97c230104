/*
 * Answers a move raycast with the result of NOT_BUILT, reading none of its arguments.
 */
#include "BlockManager.h"

#include "engine/NotBuilt.h"

namespace Norwend::Zoz {

std::optional<Vector3> BlockManager::MoveRaycast(const NorwendObjectData&, Vector3, const Ray&, float, int) {
    return NOT_BUILT("BlockManager::MoveRaycast");
}

}  // namespace Norwend::Zoz
