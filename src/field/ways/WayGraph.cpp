/*
 * Turns the one-way links of way points into undirected lines with a direction mark, lets them be
 * edited, and turns them back. Read fills the points and then merges links through AddWay, which
 * Split uses too; Write does the reverse. A line's key holds the lower number first, so two points
 * share at most one line. Both ends of a line have to be in the points whenever lines are walked,
 * since their places are looked up by number.
 */
#include "WayGraph.h"

#include <algorithm>
#include <cmath>

namespace Norwend::Zoz {

static WayGraph::Ends Between(int a, int b) {
    return std::minmax(a, b);
}

// ---- Files name with each point from where one comes to it.

void WayGraph::Read(const WayPointSystem::Points& infos) {
    // All points go in before the first link, because AddWay drops links to numbers that it
    // doesn't find.
    points.clear();
    lines.clear();
    for (const auto& [number, info] : infos)
        points[number] = {info.Point, info.IsLineEffectEndPoint};
    for (const auto& [number, info] : infos)
        for (const int from : info.ConnectIndexList)
            AddWay(from, number);
}
WayGraph::Infos WayGraph::Write() const {
    std::map<int, WayPointSystem::WayPointInfo> infos;
    for (const auto& [number, point] : points)
        infos[number] = {number, point.place, {}, point.isLineEffectEnd};
    // Up leads to the higher number, so that one lists the lower; Both writes an entry at each
    // end.
    for (const auto& [ends, way] : lines) {
        if (way != Way::Down)
            infos[ends.second].AddConnectionIndex(ends.first);
        if (way != Way::Up)
            infos[ends.first].AddConnectionIndex(ends.second);
    }
    Infos list;
    for (const auto& [number, info] : infos)
        list.push_back(info);
    return list;
}
void WayGraph::AddWay(int from, int to) {
    if (from == to || !points.contains(from) || !points.contains(to))
        return;
    // If 3 lists 7, the way 7 to 3 is Down; if 7 lists 3 as well, Up meets Down and the line
    // becomes Both.
    const Way way = from < to ? Way::Up : Way::Down;
    const auto [line, isNew] = lines.try_emplace(Between(from, to), way);
    if (!isNew && line->second != way)
        line->second = Way::Both;
}

// ---- One of them

int WayGraph::Add(Vector3 place) {
    // Relies on the map's ascending order: with 0, 1 and 3 taken it stops at 2, as 3 no longer
    // equals it.
    int number = 0;
    for (const auto& [taken, point] : points)
        if (taken == number)
            ++number;
    points[number] = {place};
    return number;
}
void WayGraph::Remove(int point) {
    points.erase(point);
    std::erase_if(lines, [=](const auto& line) { return line.first.first == point || line.first.second == point; });
}
void WayGraph::Turn(int a, int b) {
    const auto [line, isNew] = lines.try_emplace(Between(a, b), Way::Both);
    if (isNew)
        return;
    if (line->second == Way::Down)
        lines.erase(line);
    else
        line->second = line->second == Way::Both ? Way::Up : Way::Down;
}
int WayGraph::Split(Ends line) {
    // The line has to exist, as at() throws otherwise; its direction is kept before it is erased.
    const Way way = lines.at(line);
    lines.erase(line);
    const int middle = Add((points[line.first].place + points[line.second].place) * 0.5f);
    // The middle may get a lower number than the ends. Splitting (4, 9) Up with 2 free gives 4 to
    // 2, kept as (2, 4) Down, and (2, 9) Up.
    for (const auto& [from, to] : {Ends(line.first, middle), Ends(middle, line.second)}) {
        if (way != Way::Down)
            AddWay(from, to);
        if (way != Way::Up)
            AddWay(to, from);
    }
    return middle;
}
bool WayGraph::IsPassable(Way way, Vector3 lower, Vector3 higher, const IsFree& isFree) {
    // Asks only for the directions that are walked, since a way can be free in one and blocked in
    // the other.
    return (way == Way::Down || isFree(lower, higher)) && (way == Way::Up || isFree(higher, lower));
}

// ---- Many

static bool IsAround(Vector3 middle, Vector3 place, float radius) {
    return std::hypot(place.x - middle.x, place.z - middle.z) <= radius;
}
std::vector<int> WayGraph::NearestOf(int point, float distance, std::size_t count) const {
    std::vector<std::pair<float, int>> found;
    const Vector3 place = points.at(point).place;
    for (const auto& [number, other] : points)
        if (const float away = (other.place - place).Length(); number != point && away < distance)
            found.emplace_back(away, number);
    // Sorts by distance, and by number where two are equally far.
    std::sort(found.begin(), found.end());
    std::vector<int> nearest;
    for (std::size_t i = 0; i < std::min(count, found.size()); ++i)
        nearest.push_back(found[i].second);
    return nearest;
}
bool WayGraph::HasLine(int point) const {
    return std::any_of(lines.begin(), lines.end(),
                       [=](const auto& line) { return line.first.first == point || line.first.second == point; });
}

void WayGraph::JoinAround(Vector3 middle, const IsFree& isFree, float radius) {
    constexpr float kAnywhere = std::numeric_limits<float>::max();
    constexpr std::size_t kTries = 24;
    const auto join = [&](int a, int b) {
        const Ends ends = Between(a, b);
        if (!lines.contains(ends) && IsPassable(Way::Both, points[ends.first].place, points[ends.second].place, isFree))
            lines[ends] = Way::Both;
        // Also true for a line that was there before, so the search for a distant partner stops at
        // it.
        return lines.contains(ends);
    };
    std::vector<int> around;
    for (const auto& [number, point] : points)
        if (IsAround(middle, point.place, radius))
            around.push_back(number);
    for (const int point : around)
        for (const int other : NearestOf(point, kNear, kMostNear))
            join(point, other);
    // Checked anew for each point, so a line just made from another one counts. Nearest first, it
    // takes the first partner that is free both ways and gives up after 24.
    for (const int point : around)
        if (!HasLine(point))
            for (const int other : NearestOf(point, kAnywhere, kTries))
                if (join(point, other))
                    break;
}
void WayGraph::RemoveLinesAround(Vector3 middle, float radius) {
    std::erase_if(lines, [&](const auto& line) {
        // One end within the radius is enough.
        return IsAround(middle, points[line.first.first].place, radius) ||
               IsAround(middle, points[line.first.second].place, radius);
    });
}

}  // namespace Norwend::Zoz
