/*
 * Reads and writes a map's way points and finds routes over them. FindRoute tries the straight
 * line first, then asks the search for a way through the points, weighs both by length and fights,
 * and has CurveRoot round the corners. The search is made on demand and points into points_, so
 * SetPoints drops it before it changes them. The walking tests ask physics and the ground with the
 * size of the player's body, and the search uses the same tests to join and leave the points.
 */
#include "WayPointSystem.h"

#include <algorithm>
#include <cmath>

#include "core/ControlText.h"
#include "core/LayerUtility.h"
#include "engine/Contains.h"
#include "engine/Log.h"
#include "engine/Physics.h"
#include "engine/TextFormat.h"
#include "field/blocks/BlockManager.h"
#include "field/blocks/MapAttributeDataReader.h"
#include "field/scene/FieldManager.h"
#include "field/ways/WayPointSearch.h"
#include "masterdata/BattleTableData.h"
#include "masterdata/CharacterData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/StringParseHelper.h"
#include "world/objects/Places.h"
#include "world/objects/SelfPlayerFieldData.h"

namespace Norwend::Zoz {

namespace {

constexpr int kMostPoints = 100'000;  // of one map

// "3,10.5,0,-7,4,5,LineEffectEnd": number, place, links.
std::optional<WayPointSystem::WayPointInfo> ParsePoint(std::string_view text) {
    const auto fields = SplitText(text, ',');
    // Number and place are required; a point without links is valid.
    if (fields.size() < 4)
        return std::nullopt;
    WayPointSystem::WayPointInfo info;
    const auto index = ParseNumber<std::int32_t>(fields[0]);
    const auto x = ParseNumber<float>(fields[1]), y = ParseNumber<float>(fields[2]), z = ParseNumber<float>(fields[3]);
    if (!index || !x || !y || !z)
        return std::nullopt;
    info.Index = *index;
    info.Point = {*x, *y, *z};
    // Links and the mark may come in any order, and a field that is neither is skipped.
    for (std::size_t i = 4; i < fields.size(); ++i)
        if (const auto link = ParseNumber<std::int32_t>(fields[i]))
            info.ConnectIndexList.push_back(*link);
        else if (fields[i] == "LineEffectEnd")
            info.IsLineEffectEndPoint = true;
    return info;
}

std::string EntryOf(const WayPointSystem::WayPointInfo& info, std::size_t number) {
    // number counts the entries, while info.Index is the point's own number, which may have gaps.
    // Places are rounded to two decimals: 10.456 becomes 10.46.
    std::string entry = FormatText("<Way.Point{0}={1},{2:0.##},{3:0.##},{4:0.##}", number, info.Index, info.Point.x,
                                   info.Point.y, info.Point.z);
    for (const int index : info.ConnectIndexList)
        entry += "," + std::to_string(index);
    return entry + (info.IsLineEffectEndPoint ? ",LineEffectEnd>\n" : ">\n");
}

// The player's body, which has to fit through.
struct Body {
    float radius = 0.4f, height = 1.5f;
};
Body PlayersBody() {
    Body body;
    const auto field = FieldManager::GetInstance();
    const auto character = field && field->Self ? field->Self->CharacterData : nullptr;
    // Without a player the default size is used, so the tests also work before one is there.
    if (!character)
        return body;
    body.radius = character->radiusPhysique;
    // The height is never below the default: a person of 1.2 counts as 1.5.
    if (const auto person = character->personData)
        body.height = std::max(person->height * person->modelScale, body.height);
    return body;
}

Vector3 DirectionTo(Vector3 from, Vector3 to) {
    const float distance = (to - from).Length();
    // Places that are almost the same give a zero vector instead of a division by nearly nothing.
    return distance > 0.00001f ? (to - from) * (1 / distance) : Vector3();
}

// As near to the goal as the object can come from the last point.
Vector3 MovableGoal(const NorwendObjectData& object, Vector3 last, Vector3 goal) {
    const Ray ray{last + Vector3(0, 1.5f, 0), DirectionTo(last, goal)};
    // The ray starts 1.5 above the last point and reaches 3.5 further than the goal.
    const float reach = (goal - last).Length() + 1.5f + 2;
    const auto hit = BlockManager::MoveRaycast(object, last, ray, reach);
    return hit ? hit->point : goal;
}

// Where on a way, from 0 to 1, one is nearest to a place, seen from above.
float NearestOnWay(Vector3 place, Vector3 from, Vector3 to) {
    const Vector3 way = (to - from).Flat();
    const float length = Dot(way, way);
    // From x = 0 to x = 10 a place at x = 4 gives 40 / 100 = 0.4. Clamping keeps places beyond the
    // ends at the ends, and a way without length gives 0.
    return length > 0 ? Maths::Clamp01(Dot((place - from).Flat(), way) / length) : 0;
}
float DistanceToWay(Vector3 place, Vector3 from, Vector3 to) {
    return (place - Lerp(from, to, NearestOnWay(place, from, to))).Flat().Length();
}

struct Monster {
    Vector3 place;
    float room;
    bool IsBeside(Vector3 from, Vector3 to) const {
        constexpr float kStorey = 5;  // below a bridge; straight lines from point to point leave the ground by less
        // Both tests use the same nearest spot: first the distance from above, then the height
        // difference there.
        return DistanceToWay(place, from, to) < room &&
               std::abs(place.y - Lerp(from, to, NearestOnWay(place, from, to)).y) < kStorey;
    }
};

float CostOf(const std::vector<Vector3>& route, const WayPointSearch::Toll& toll) {
    float cost = 0;
    // Begins at the second place, so a route with fewer than two costs nothing.
    for (std::size_t i = 1; i < route.size(); ++i)
        cost += Distance(route[i - 1], route[i]) + toll(route[i - 1], route[i]);
    return cost;
}

}  // namespace

void WayPointSystem::WayPointInfo::AddConnectionIndex(int index) {
    // A point never links to itself, and no link is kept twice.
    if (index != Index && !Contains(ConnectIndexList, index))
        ConnectIndexList.push_back(index);
}

// Both stand here because the header only declares WayPointSearch, and unique_ptr needs the whole
// type to delete it.
WayPointSystem::WayPointSystem() = default;
WayPointSystem::~WayPointSystem() = default;

void WayPointSystem::SetPoints(const std::vector<WayPointInfo>& points) {
    // The old search holds pointers to the points that are cleared next.
    search_ = nullptr;
    points_.Clear();
    for (const WayPointInfo& point : points)
        if (!points_.Contains(point.Index))
            points_[point.Index] = point;
}

void WayPointSystem::Read(const MapAttributeDataReader& reader) {
    std::vector<WayPointInfo> points;
    // A missing or unreadable count reads as 0, and a negative one runs no loop either.
    const int count = ParseNumber<std::int32_t>(reader.GetValue("Way.PointCount").value_or("0")).value_or(0);
    for (int i = 0; i < std::min(count, kMostPoints); ++i) {
        const auto text = reader.GetValue("Way.Point" + std::to_string(i));
        if (!text || text->empty())
            continue;
        if (const auto point = ParsePoint(*text))
            points.push_back(*point);
        else
            Log::Warning("a way point that can't be read: '" + std::string(*text) + "'");
    }
    SetPoints(points);
}

Routine WayPointSystem::Read(std::string path) {
    // The old points go at once, so no route is found over the previous map while the new one
    // loads. path_ is set before the wait, because the callback compares it with its own copy.
    SetPoints({});
    path_ = path;
    if (path.empty())
        co_return;
    const Callback<const ControlText::Lines&> onLines(this, [this, path](const ControlText::Lines& lines) {
        if (path != path_)
            return;  // the player has gone on to another map
        MapAttributeDataReader reader;
        reader.Read(lines);
        Read(reader);
    });
    co_await ControlText::LoadBlockCameraData(path, onLines);
}

std::string WayPointSystem::Write() const {
    std::string text = FormatText("<Way.PointCount={0}>\n", points_.size());
    // Read asks for the entries 0 to count - 1, so they are numbered without gaps here, whatever
    // the points' own numbers are.
    std::size_t number = 0;
    for (const auto& [index, info] : points_)
        text += EntryOf(info, number++);
    return text;
}

// Such as from the water onto a pier.
static bool HasHighStep(Vector3 start, Vector3 goal) {
    constexpr float kEvery = 0.3f, kHigh = 0.5f, kAbove = 2;
    // Shorter than 0.3 means no samples, and so no step.
    const int count = static_cast<int>((goal - start).Length() / kEvery);
    float before = start.y;
    for (int i = 1; i <= count; ++i) {
        Vector3 place = Lerp(start, goal, static_cast<float>(i) / static_cast<float>(count));
        // Each sample starts from the ground found before it, so a long slope passes while one
        // rise of more than 0.5 between neighbours doesn't. From 0 to 0.3 to 0.7 is fine, from 0
        // to 0.6 isn't. Drops pass, so the answer depends on the direction; missing ground counts
        // as a step.
        place.y = before;
        const auto ground = Places::Below(place, kAbove);
        if (!ground || ground->point.y - before > kHigh)
            return true;
        before = ground->point.y;
    }
    return false;
}

// Between two places as high as each other: down into the water, and then up again.
static bool HasDip(Vector3 start, Vector3 goal) {
    constexpr float kEvery = 0.5f, kDeep = 0.3f, kAbove = 2;
    const int count = static_cast<int>((goal - start).Length() / kEvery);
    for (int i = 1; i <= count; ++i) {
        // Dividing by count + 1 leaves out the goal itself. The ground is compared with the
        // straight line: at 1.6 under a line at 2 it lies 0.4 deep, which is a dip. Missing ground
        // is none here.
        const Vector3 place = Lerp(start, goal, static_cast<float>(i) / static_cast<float>(count + 1));
        if (const auto ground = Places::Below(place, kAbove); ground && place.y - ground->point.y > kDeep)
            return true;
    }
    return false;
}

static bool IsLevel(Vector3 start, Vector3 goal) {
    constexpr float kLevel = 0.5f;
    return std::abs(goal.y - start.y) <= kLevel;
}
static bool CanWalk(Vector3 start, Vector3 goal) {
    // A dip alone doesn't forbid the way: if no step up is too high, one can walk through it.
    return (IsLevel(start, goal) && !HasDip(start, goal)) || !HasHighStep(start, goal);
}

// Uphill and downhill a straight line soon leaves the ground, and passes above what stands there. What the body touches
// at its start it passes: whoever stands at a wall can go.
static bool IsUnblocked(Vector3 start, Vector3 goal) {
    constexpr float kFewSteps = 10;
    const float length = (goal - start).Length();
    // Only short slopes are tested by casting; longer ones count as blocked and need way points.
    if (!IsLevel(start, goal) && length > kFewSteps)
        return false;
    const Body body = PlayersBody();
    const auto from = [&](float height) {
        return Ray{start + Vector3(0, body.height * height, 0), DirectionTo(start, goal)};
    };
    // Around 0.6 of the height, the box covers 0.25 to 0.95 of it, for a height of 1.5 from 0.375
    // to 1.425. Lower things don't block here; steps are left to CanWalk.
    const Vector3 half(body.radius, body.height * 0.35f, 0.1f);
    const int layers = LayerUtility::MapCollision | LayerUtility::Ray.Mask();
    return !Physics::Raycast(from(0.5f), length, layers) &&  // it meets fences, also where he stands at one
           !Physics::BoxCast(from(0.6f), half, Quaternion::Look((goal - start).Flat()), length, layers);
}

bool WayPointSystem::IsPastPeople(Vector3 start, Vector3 goal) {
    constexpr int kPeople = LayerUtility::Enemy.Mask() | LayerUtility::Friend.Mask();
    constexpr float kTouching = 0.05f;
    const Body body = PlayersBody();
    const auto isBetween = [&](const RaycastHit& hit) {
        const auto* one = hit.GetObject().FindAbove<FieldObjectData>();
        // Triggers don't stop anybody, and mobs are handled by the toll in FindRoute.
        if (hit.collider->isTrigger || (one && one->IsMob()))
            return false;
        const Vector3 place = hit.GetObject().Position().Flat();
        // Somebody blocks only if the way passes closer to him than both its ends are. On a way
        // from 0 to 10, one at 5 and 0.3 aside blocks, as 0.3 is less than about 5. One 0.3 behind
        // the start is equally far from way and start, so he doesn't.
        const float atEnd = std::min(Distance(place, start.Flat()), Distance(place, goal.Flat()));
        return DistanceToWay(place, start, goal) < atEnd - kTouching;
    };
    const Ray ray{start + Vector3(0, body.height / 2, 0), DirectionTo(start, goal)};
    return std::ranges::none_of(Physics::SphereCastAll(ray, body.radius, Distance(start, goal), kPeople), isBetween);
}
bool WayPointSystem::IsDirect(Vector3 start, Vector3 goal) {
    // Walls first, then the ground, then people: the first failure spares the other queries.
    return IsUnblocked(start, goal) && CanWalk(start, goal) && IsPastPeople(start, goal);
}
bool WayPointSystem::HasRoom(Vector3 place) {
    constexpr float kOnASlope = 0.9f;  // the ground beside him is higher
    const Body body = PlayersBody();
    // A sphere at half the body's height: radius 0.4 gives 0.36, so for a height of 1.5 it spans
    // 0.39 to 1.11 above the ground.
    return Physics::OverlapSphere(place + Vector3(0, body.height / 2, 0), body.radius * kOnASlope,
                                  LayerUtility::MapCollisionForPhoto)
        .empty();
}
bool WayPointSystem::LeadsTo(Vector3 point, Vector3 goal) {
    // Cast from the goal back to the point, because a cast passes what it touches at its start.
    // The ground is tested in the walking direction, as steps up and down differ.
    return IsUnblocked(goal, point) && CanWalk(point, goal);
}
bool WayPointSystem::EndsBeside(Vector3 point, Vector3 goal) {
    // Stops one body's width before the goal: radius 0.4 and length 8 give 0.8 / 8 = 0.1 of the
    // way back from it. Closer than that there is nothing left to test, and the division is
    // avoided.
    const float room = 2 * PlayersBody().radius, length = Distance(point, goal);
    return length <= room || IsUnblocked(point, Lerp(goal, point, room / length));
}

// Whoever comes near them has to fight. Not those at the way's ends, whom nobody gets past.
static std::vector<Monster> MonstersToPass(Vector3 start, Vector3 goal) {
    constexpr float kCorner = 1.5f;  // they meet as boxes
    std::vector<Monster> monsters;
    const auto field = FieldManager::GetInstance();
    if (!field)
        return monsters;
    const float own = PlayersBody().radius + GameSettingsHelper::FieldAddBoundsAmount() / 2;
    for (const auto& [id, one] : field->CharacterList) {
        const auto battle = one && one->IsEnemy() && one->IsEnable ? one->battleData() : nullptr;
        if (!battle || !battle->isActive)
            continue;
        // The distance from middle to middle at which the two would meet, half as much again for
        // the corners.
        const Monster monster{one->GetObject().Position(), (one->BodyRadius + own) * kCorner};
        // A way from a place to itself is just that place, so this leaves out monsters that
        // already touch the start or the goal.
        if (!monster.IsBeside(start, start) && !monster.IsBeside(goal, goal))
            monsters.push_back(monster);
    }
    return monsters;
}

WayPointSearch& WayPointSystem::Search() {
    if (!search_)
        search_ = std::make_unique<WayPointSearch>(points_);
    return *search_;
}
std::optional<Vector3> WayPointSystem::UnseenPointNear(Vector3 place) {
    // Only the fallback of the search has isSeen false, and its list then holds just the nearest
    // point. Whoever sees a point, or has none in range, gets nothing.
    const auto& from = Search().From(place);
    return from.isSeen || from.near.empty() ? std::nullopt : std::optional(Search().PointOf(from.near.front()));
}

std::vector<Vector3> WayPointSystem::FindRoute(Vector3 start, Vector3 goal, Ref<NorwendObjectData> obj, int curveCount,
                                               bool isLineEffect) {
    constexpr float kFight = 30;  // as long a detour is worth it
    const auto monsters = MonstersToPass(start, goal);
    const auto toll = [&](Vector3 from, Vector3 to) {
        // Counts per stretch, so a monster beside two stretches of a route is paid for twice.
        return kFight * static_cast<float>(std::ranges::count_if(
                            monsters, [&](const Monster& monster) { return monster.IsBeside(from, to); }));
    };
    // isNear leaves people out and isDirect counts them in. The first is still good enough when
    // the graph offers no way.
    const bool isNear =
                   (goal - start).Length() < findNearPointRange && IsUnblocked(start, goal) && CanWalk(start, goal),
               isDirect = isNear && IsPastPeople(start, goal);
    if (isDirect && !toll(start, goal))
        return {goal};
    // Search() has to come before search_ is used, as it makes it when there is none.
    const auto& from = Search().From(start);
    const auto way = search_->Find(from, goal, toll);
    if (way.empty())
        return isNear ? std::vector{goal} : std::vector<Vector3>();  // whoever stands between may go
    // The start is included so that the first corner can be rounded and the costs compare with the
    // straight line.
    std::vector<Vector3> route{start};
    route.insert(route.end(), from.wayOut.begin(), from.wayOut.end());
    std::ranges::transform(way, std::back_inserter(route), &WayPointInfo::Point);
    route.push_back(goal);
    // A straight way of 20 past one monster costs 50: a route of 45 without a fight is taken, one
    // of 55 isn't.
    if (isDirect && CostOf(route, toll) >= CostOf({start, goal}, toll))
        return {goal};
    const auto end = isLineEffect ? std::ranges::find_if(way, &WayPointInfo::IsLineEffectEndPoint) : way.end();
    if (end != way.end()) {
        // Of five points with the mark on the third, way.end() - end is 3: the goal and the last
        // two points go, and the marked one is last.
        route.resize(route.size() - static_cast<std::size_t>(way.end() - end));
        goal = route.back();
    }
    route.push_back(obj ? MovableGoal(*obj, route.back(), goal) : goal);
    // A rounded corner may not lead past a monster that the route avoids, so the toll is checked
    // along with the obstacles.
    return CurveRoot(route, curveCount,
                     [&](Vector3 before, Vector3 after) { return IsDirect(before, after) && !toll(before, after); });
}

std::vector<Vector3> WayPointSystem::FindRoute(Vector3 goal, Ref<NorwendObjectData> moveObject, bool isLineEffect) {
    // The object is needed here for its place, while the other overload also takes none.
    return FindRoute(moveObject->GetObject().Position(), goal, moveObject, 6, isLineEffect);
}

std::vector<Vector3> WayPointSystem::CurveRoot(const std::vector<Vector3>& wayPoints, int split, const IsFree& isFree) {
    // Without rounding the list comes back as it is, first point included; otherwise the curve
    // leaves the first point out.
    if (split <= 0 || wayPoints.empty())
        return wayPoints;
    std::vector<Vector3> curve;
    // Written as i + 2 because size() - 2 would wrap around for a single point.
    for (std::size_t i = 0; i + 2 < wayPoints.size(); ++i) {
        const Vector3 corner = wayPoints[i + 1];
        // The curve begins and ends 30 % of a stretch from the corner: with stretches of 10, 3
        // before it and 3 after.
        const Vector3 from = Lerp(wayPoints[i], corner, 0.7f), to = Lerp(corner, wayPoints[i + 2], 0.3f);
        // Asked both ways, as steps and what is touched at the start make the test differ by
        // direction. If the short cut is blocked, the corner itself stays.
        if (isFree && (!isFree(from, to) || !isFree(to, from))) {  // it leads around something
            curve.push_back(corner);
            continue;
        }
        // Here the short cut is free but the corner isn't, so only the ends of the cut are used.
        if (isFree && (!isFree(from, corner) || !isFree(corner, to))) {  // past what stands beside the corner
            curve.insert(curve.end(), {from, to});
            continue;
        }
        for (int k = 0; k <= split; ++k) {
            const float t = static_cast<float>(k) / static_cast<float>(split);
            // Three blends make a quadratic curve that is drawn towards the corner without
            // touching it. k runs up to split, so 6 gives 7 places, both ends included.
            curve.push_back(Lerp(Lerp(from, corner, t), Lerp(corner, to, t), t));
        }
    }
    // Left out if the curve already ends within 0.2 of it, which spares a tiny last step.
    if (curve.empty() || (curve.back() - wayPoints.back()).Length() > 0.2f)
        curve.push_back(wayPoints.back());
    return curve;
}

}  // namespace Norwend::Zoz
