#pragma once
#include <functional>
#include <map>

#include "WayPointSystem.h"

namespace Norwend::Zoz {

// The ways of a map while somebody changes them: numbered points, and lines between them that people walk both ways or
// one way alone.
class WayGraph {
public:
    using Infos = std::vector<WayPointSystem::WayPointInfo>;
    using IsFree = std::function<bool(Vector3 from, Vector3 to)>;
    struct Point {
        Vector3 place;
        bool isLineEffectEnd = false;  // the line that shows the way ends here
    };
    using Ends = std::pair<int, int>;   // the lower number first
    enum class Way { Both, Up, Down };  // up: to the higher number
    std::map<int, Point> points;
    std::map<Ends, Way> lines;

    void Read(const WayPointSystem::Points& infos);
    Infos Write() const;

    int Add(Vector3 place);   // with the lowest number that is free
    void Remove(int point);   // with its lines
    void Turn(int a, int b);  // joins them; from then on both ways, up, down, none
    int Split(Ends line);     // in its middle
    static bool IsPassable(Way way, Vector3 lower, Vector3 higher, const IsFree& isFree);

    // All around a place of the map. Joined are near ones with nothing in between; whoever has no near one is joined to
    // one that is further away.
    void JoinAround(Vector3 middle, const IsFree& isFree, float radius = kRadius);
    void RemoveLinesAround(Vector3 middle, float radius = kRadius);
    static constexpr float kRadius = 30, kWholeMap = 99'999, kNear = 13;
    static constexpr std::size_t kMostNear = 6;

private:
    void AddWay(int from, int to);
    std::vector<int> NearestOf(int point, float distance, std::size_t count) const;
    bool HasLine(int point) const;
};

}  // namespace Norwend::Zoz
