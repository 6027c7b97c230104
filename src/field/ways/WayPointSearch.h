#pragma once
#include "field/ways/WayPointSystem.h"

namespace Norwend::Zoz {

// The graph of a map's way points, spread out from a goal until every point knows its next step there.
class WayPointSearch {
public:
    struct Connection {
        std::size_t node;
        float cost;
    };
    struct Node {
        const WayPointSystem::WayPointInfo* info;
        std::vector<Connection> connections;
        float cost = -1;  // to the goal; not reached yet
        std::size_t toGoal = kNone;
    };
    static constexpr std::size_t kNone = ~std::size_t{0};

    explicit WayPointSearch(const WayPointSystem::Points& points);

    // The points from near the start to near the goal; empty when they aren't joined.
    std::vector<const WayPointSystem::WayPointInfo*> Find(Vector3 start, Vector3 goal);

    // For who stands between things and sees no point: step by step to where he sees one. Empty when he sees one
    // already, and when there is no way out.
    std::vector<Vector3> WayOut(Vector3 start) const;

private:
    std::vector<Connection> PointsNear(Vector3 place) const;

    std::vector<Node> nodes_;
};

}  // namespace Norwend::Zoz
