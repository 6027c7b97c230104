#pragma once
#include <optional>

#include "core/Instances.h"
#include "engine/Maths.h"

class NorwendObjectData;

namespace Norwend::Zoz {

class ActiveBlockEventLocation;
class WayPointSystem;

// The blocks that the field is made of.
class BlockManager : public Game::Manager::ManagerBase<BlockManager> {
public:
    Shared<WayPointSystem> WayPoint;  // of the current block
    std::uint32_t NowBlockMapID = 0;
    std::vector<Shared<ActiveBlockEventLocation>> ActiveEventLocationList;  // of the current block

    // How far an object gets on its way along a ray: the point where something is in its way.
    static std::optional<Vector3> MoveRaycast(const NorwendObjectData& moveTarget, Vector3 position, const Ray& ray,
                                              float rayMaxDistance, int addFirstLayerMask = 0);
};

}  // namespace Norwend::Zoz
