/*
 * Finds the cheapest way through the graph of way points. From looks for points that can be
 * reached from a place, stepping about on the ground if none is seen, and Find spreads costs back
 * from the goal and reads the way off from the start. Links name where one can come from, so
 * following them from the goal goes against the walking direction. Nodes point into the points
 * given to the constructor, which must stay unchanged as long as the search is used.
 */
#include "WayPointSearch.h"

#include <algorithm>
#include <deque>
#include <map>
#include <utility>

#include "engine/Time.h"
#include "world/objects/Places.h"

namespace Norwend::Zoz {

WayPointSearch::WayPointSearch(const WayPointSystem::Points& points) {
    // Numbers may have gaps, so links become positions in nodes_; this needs all nodes first.
    // Links to numbers that don't exist are left out.
    std::map<int, std::size_t> places;
    for (const auto& [index, info] : points) {
        places[index] = nodes_.size();
        nodes_.push_back({&info, {}});
    }
    for (Node& node : nodes_)
        for (const int index : node.info->ConnectIndexList)
            if (const auto place = places.find(index); place != places.end())
                node.connections.push_back(
                    {place->second, (nodes_[place->second].info->Point - node.info->Point).Length()});
}

template <class F>
std::vector<WayPointSearch::Connection> WayPointSearch::PointsNear(Vector3 place, F isJoined) const {
    std::vector<Connection> near;
    for (std::size_t i = 0; i < nodes_.size(); ++i) {
        const float distance = (nodes_[i].info->Point - place).Length();
        // The distance comes first, as isJoined may cost several physics queries.
        if (distance < WayPointSystem::findNearPointRange && isJoined(nodes_[i].info->Point))
            near.push_back({i, distance});
    }
    return near;
}

const WayPointSearch::Start& WayPointSearch::From(Vector3 place) {
    // The exchange stands first so that the frame is stored on each call. The same place in the
    // same frame gets the kept answer; the reference changes with the next new question.
    if (const std::int64_t frame = Time::GetClock().frame; std::exchange(frame_, frame) != frame || place != place_)
        start_ = Leave(place);
    place_ = place;
    return start_;
}
WayPointSearch::Start WayPointSearch::Leave(Vector3 start) const {
    constexpr float kStep = 0.8f, kUp = 0.9f, kDown = 3, kSame = kStep / 2, kClimb = 0.45f;
    constexpr std::size_t kMostPlaces = 100;
    constexpr int kDirections = 8;
    struct Place {
        Vector3 point;
        std::size_t from;
    };
    std::vector<Place> places{{start, kNone}};
    // Breadth first: the list is queue and memory at once and grows during the loop, hence indexes
    // and a copy of the place. The start is tried first, which leaves wayOut empty.
    for (std::size_t i = 0; i < places.size(); ++i) {
        const Vector3 here = places[i].point;
        const auto isSeen = [=](Vector3 point) { return WayPointSystem::IsDirect(here, point); };
        if (auto near = PointsNear(here, isSeen); !near.empty()) {
            std::vector<Vector3> way;
            // Goes back from step to step and inserts in front; the start itself is left out.
            for (std::size_t k = i; places[k].from != kNone; k = places[k].from)
                way.insert(way.begin(), places[k].point);
            return {here, std::move(way), std::move(near)};
        }
        for (int k = 0; k < kDirections && places.size() < kMostPlaces; ++k) {
            const Vector3 aside =
                Quaternion::Euler(0, 360.0f / kDirections * static_cast<float>(k), 0) * Vector3(0, 0, kStep);
            const auto ground = Places::Below(here + aside, kUp, kUp + kDown);
            // Looks into ground, so it may only be called after the check for ground below. Places
            // less than 0.4 apart count as one.
            const auto isSame = [&](const Place& one) { return (one.point - ground->point).Flat().Length() < kSame; };
            if (ground && ground->point.y - here.y <= kClimb && std::ranges::none_of(places, isSame) &&
                WayPointSystem::IsDirect(here, ground->point) && WayPointSystem::HasRoom(ground->point))
                places.push_back({ground->point, i});
        }
    }
    return Nearest(start);
}
WayPointSearch::Start WayPointSearch::Nearest(Vector3 start) const {
    const auto near = PointsNear(start, [](Vector3) { return true; });
    const auto nearest = std::ranges::min_element(near, {}, &Connection::cost);
    // Without any point near, the result has an empty list; nearest is only read when there is
    // one.
    return near.empty() ? Start() : Start{start, {}, {*nearest}, false};
}

std::vector<const WayPointSystem::WayPointInfo*> WayPointSearch::Find(const Start& start, Vector3 goal,
                                                                      const Toll& toll) {
    for (Node& node : nodes_) {
        node.cost = -1;
        node.toGoal = kNone;
    }
    std::deque<std::size_t> open;
    const auto reach = [&](std::size_t node, float cost, std::size_t toGoal) {
        // A node reached at 20 and later at 15 is queued again, so that its neighbours get the
        // lower cost too. Equal costs aren't queued, which ends the spreading as long as no toll
        // is negative.
        if (nodes_[node].cost >= 0 && cost >= nodes_[node].cost)
            return;
        nodes_[node].cost = cost;
        nodes_[node].toGoal = toGoal;
        open.push_back(node);
    };
    const auto leadsThere = [=](Vector3 point) { return WayPointSystem::LeadsTo(point, goal); };
    auto ends = PointsNear(goal, leadsThere);
    // What stands at the goal, or somebody, is between it and some of them.
    for (const auto isFree : {&WayPointSystem::EndsBeside, &WayPointSystem::IsPastPeople}) {
        // Each test removes the blocked ends only if a free one remains; otherwise all stay, and
        // the goal can still be reached.
        const auto isBehind = [&](const Connection& last) { return !isFree(nodes_[last.node].info->Point, goal); };
        if (!std::ranges::all_of(ends, isBehind))
            std::erase_if(ends, isBehind);
    }
    for (const Connection& last : ends)
        reach(last.node, last.cost + toll(nodes_[last.node].info->Point, goal), kNone);
    while (!open.empty()) {
        const std::size_t node = open.front();
        open.pop_front();
        // One walks from link.node to node, so the toll is asked in that direction and node
        // becomes the next step.
        for (const Connection& link : nodes_[node].connections)
            reach(link.node,
                  nodes_[node].cost + link.cost + toll(nodes_[link.node].info->Point, nodes_[node].info->Point), node);
    }

    std::size_t first = kNone;
    float best = 0;
    for (const Connection& candidate : start.near) {
        const Node& node = nodes_[candidate.node];
        const float cost = node.cost + candidate.cost + toll(start.place, node.info->Point);
        // A negative cost marks a point from which the goal wasn't reached. If that holds for all
        // candidates, first stays kNone and the way is empty.
        if (node.cost >= 0 && (first == kNone || cost < best)) {
            first = candidate.node;
            best = cost;
        }
    }
    std::vector<const WayPointSystem::WayPointInfo*> way;
    for (std::size_t node = first; node != kNone; node = nodes_[node].toGoal)
        way.push_back(nodes_[node].info);
    return way;
}

}  // namespace Norwend::Zoz
