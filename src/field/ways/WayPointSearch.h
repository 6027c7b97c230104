#pragma once
#include <functional>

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

    // Who stands between things sees no point: step by step he comes to where he does.
    struct Start {
        Vector3 place;                 // from which he sees some
        std::vector<Vector3> wayOut;   // to there; empty when he is there already
        std::vector<Connection> near;  // the points that he sees, or the nearest one; none: there is none around
        bool isSeen = true;
    };

    explicit WayPointSearch(const WayPointSystem::Points& points);

    const Start& From(Vector3 place);  // of the newest question
    Vector3 PointOf(const Connection& one) const { return nodes_[one.node].info->Point; }
    // The points from near the start to near the goal; empty when they aren't joined. What a way costs beyond its
    // length, such as a fight, is its toll.
    using Toll = std::function<float(Vector3 from, Vector3 to)>;
    std::vector<const WayPointSystem::WayPointInfo*> Find(const Start& start, Vector3 goal, const Toll& toll);

private:
    template <class F>
    std::vector<Connection> PointsNear(Vector3 place, F isJoined) const;
    Start Leave(Vector3 place) const;
    // Where his body seems to fit nowhere he still slides along what he touches, as he has come.
    Start Nearest(Vector3 place) const;

    std::vector<Node> nodes_;
    // Whoever taps on a map asks for many ways at once, all from where he stands.
    Start start_;
    Vector3 place_;
    std::int64_t frame_ = -1;
};

}  // namespace Norwend::Zoz
