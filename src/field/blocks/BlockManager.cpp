#include "BlockManager.h"

#include "engine/NotBuilt.h"

namespace Norwend::Zoz {

std::optional<Vector3> BlockManager::MoveRaycast(const NorwendObjectData&, Vector3, const Ray&, float, int) {
    NOT_BUILT("BlockManager::MoveRaycast");
    return std::nullopt;
}

}  // namespace Norwend::Zoz
