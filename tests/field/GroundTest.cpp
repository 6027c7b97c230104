/*
 * Builds field maps in the scene and tries them with a body like the player's: it stands, walks
 * and follows routes, and what it manages is the measure. Where a test needs a map, it calls Build
 * first, since Places::Below finds nothing before there is ground, then makes a Walker, and reads
 * a WayPointSystem through Run. ExpectWay joins the two: the ways give a route and the walker has
 * to follow it. Later tests hold exported heights against the physics of the same map, or compare
 * tables with each other without a map.
 */
#include <cmath>
#include <map>
#include <set>

#include "core/LayerUtility.h"
#include "engine/AppFolders.h"
#include "engine/CharacterController.h"
#include "engine/Collider.h"
#include "engine/Rendering.h"
#include "field/blocks/BlockArt.h"
#include "field/blocks/BlockManager.h"
#include "field/blocks/MapPlots.h"
#include "field/ways/WayPointSystem.h"
#include "localworld/Blocks.h"
#include "localworld/Ground.h"
#include "masterdata/BattleTableData.h"
#include "masterdata/BlockData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/MapInfo.h"
#include "masterdata/QuestData.h"
#include "masterdata/Rows.h"
#include "protocol/enum_event_type.h"
#include "tests/ServerGame.h"
#include "world/objects/NorwendPlaces.h"
#include "world/objects/Places.h"

using namespace Norwend::Zoz;

namespace {

// Somebody with the body of the player's character.
class Walker {
public:
    explicit Walker(SceneObject& world) : body_(world.AddChild("Walker").Add<CharacterController>()) {
        using Settings = GameSettingsHelper;
        // The radius is made of two settings, so this body is wider than a Neighbour, who lacks
        // the added one.
        body_.radius = Settings::FieldCharacterRadiusPhysique() + Settings::FieldCharaColliderAddRadius();
        body_.height = 1.7f;
        // Half of 1.7 is 0.85, so with its middle at 0.95 the body begins 0.1 above the position
        // of its object. The checks of height below leave room for such small gaps.
        body_.center = Vector3(0, 0.95f, 0);
        body_.slopeLimit = Settings::FieldCharacterColliderSlopeLimit();
        body_.stepOffset = Settings::FieldCharacterColliderStepOffset();
    }
    // Tests make a new walker for map after map under the same root, so the old body has to be
    // gone at once or it would stand in the way of the next. A copy would destroy the same object
    // twice, hence none is allowed.
    ~Walker() { body_.GetObject().DestroyNow(); }
    Walker(const Walker&) = delete;

    // Nothing else is there, and no deep water. The ground may be somewhat higher or lower.
    bool CanStandAt(Vector3 place) {
        // Ground at a place is searched near the given height and the body is then set on what was
        // found. The caller's height is therefore just a hint, and whoever cares about it has to
        // compare it himself.
        constexpr float kDeep = 0.6f, kReach = 2;
        const auto ground = Places::Below(place, kReach, 2 * kReach);
        if (!ground)
            return false;
        const auto surface = Places::Below(ground->point, kReach, kReach, LayerUtility::Water.Mask());
        // No surface means dry ground. Water 0.5 above the ground can be waded through, water 0.7
        // above it can't.
        if (surface && surface->point.y - ground->point.y > kDeep)
            return false;
        auto& object = body_.GetObject();
        // He is set down a little above the ground, so that he doesn't begin inside it, and then
        // pushed further down than he was lifted. IsGrounded tells about the last Move, so the
        // push has to come before the question.
        object.SetPosition(ground->point + Vector3(0, 0.2f, 0));
        body_.Move({0, -0.5f, 0});
        const Vector3 away = object.Position() - ground->point;
        // Being grounded isn't enough: a wall or a barrel that overlaps the body pushes it aside
        // or up. If he ends 0.2 beside the place he stands on something, but not there, and the
        // place counts as taken.
        return body_.IsGrounded() && away.Flat().Length() < 0.15f && std::abs(away.y) < 0.35f;
    }
    bool Walk(Vector3 from, Vector3 to) {
        // The distance at which he has arrived is longer than a step. From 0.31 away a step leads
        // to 0.11, while a smaller limit could let him step to and fro over the goal.
        constexpr float kStep = 0.2f, kThere = 0.3f;
        auto& object = body_.GetObject();
        object.SetPosition(from + Vector3(0, 0.1f, 0));
        for (float left = (to - from).Flat().Length(); left > kThere;) {
            body_.Move((to - object.Position()).Flat().Normalized() * kStep + Vector3(0, -0.2f, 0));
            // The exchange stores the new distance for the condition of the loop and hands out the
            // old one for the comparison. It has to come after Move, as it measures where that has
            // led.
            const float before = std::exchange(left, (to - object.Position()).Flat().Length());
            // A step of 0.2 must bring him at least 0.05 nearer. From 5.0 to 4.9 he goes on, from
            // 5.0 to 4.96 he has failed: unlike Follow, this has no patience with sliding along
            // things.
            if (left > before - kStep / 4)
                return false;
        }
        // The loop measures in the plane alone, so he could have arrived below a bridge or on a
        // lower terrace. A height that differs by 1 or more isn't the goal.
        return std::abs(object.Position().y - to.y) < 1;
    }
    // Slides along what he touches, and gets stuck where that doesn't bring him on.
    bool Follow(Vector3 from, const std::vector<Vector3>& route, Vector3 goal, float near) {
        constexpr float kStep = 0.1f, kThere = 0.2f;
        constexpr int kPatience = 20;  // steps
        auto& object = body_.GetObject();
        object.SetPosition(from + Vector3(0, 0.1f, 0));
        // The points are taken in their order, and the best distance starts afresh at each from
        // wherever the last one has left him.
        for (const Vector3 next : route) {
            float least = (next - object.Position()).Flat().Length();
            for (int idle = 0; least > kThere;) {
                // Asked before a step, so he stops as soon as the goal is near enough, even if the
                // route still has points that lead closer to it.
                if ((goal - object.Position()).Flat().Length() < near)
                    return true;
                body_.Move((next - object.Position()).Flat().Normalized() * kStep + Vector3(0, -kStep, 0));
                const float left = (next - object.Position()).Flat().Length();
                // Compared with the best distance so far, not with the last one, so sliding to and
                // fro doesn't count as progress. If the best is 3.00, a step to 2.98 sets idle
                // back to 0, one to 2.995 adds to it; the 21st such step in a row ends the walk.
                // The comparison must come before the best is updated.
                idle = left < least - kStep / 10 ? 0 : idle + 1;
                least = std::min(left, least);
                if (idle > kPatience)
                    return false;
            }
        }
        // Getting to the last point counts as arrival without another look at the goal. An empty
        // route ends here, too, which is why ExpectWay refuses one before it calls this.
        return true;
    }
    // The body stays where the last walk has ended, so after a failed Follow this is the spot
    // where he got stuck.
    Vector3 Place() const { return body_.GetObject().Position(); }
    // Where he gets to who wants to go on and on.
    Vector3 Leave(Vector3 from) { return Go(from, from, 100); }
    // Doesn't look for progress: a wall just holds him until the steps are used up. Leave passes
    // his own place as the way, which points straight away from the middle of the map, and its 100
    // steps of 0.2 bring him up to 20 further out, enough to go over an edge.
    Vector3 Go(Vector3 from, Vector3 way, int steps) {
        auto& object = body_.GetObject();
        object.SetPosition(from + Vector3(0, 0.1f, 0));
        for (int i = 0; i < steps; ++i)
            body_.Move(way.Flat().Normalized() * 0.2f + Vector3(0, -0.2f, 0));
        return object.Position();
    }

private:
    CharacterController& body_;
};

// Those who live in a block stand in everybody's way.
class Neighbours {
public:
    // The bodies hang below one object, so the destructor has a single thing to destroy. The
    // places are used as they are and have to lie on the ground already, as those from Homes do.
    Neighbours(SceneObject& world, const std::vector<Vector3>& places) : all_(world.AddChild("Neighbours")) {
        for (const Vector3 place : places) {
            auto& one = all_->AddChild("Neighbour");
            one.layer = LayerUtility::Enemy.Layer();
            one.SetPosition(place);
            auto& body = one.Add<CharacterController>();
            body.radius = GameSettingsHelper::FieldCharacterRadiusPhysique();
            body.height = 1.7f;
            body.center = Vector3(0, 0.95f, 0);
        }
    }
    ~Neighbours() { all_->DestroyNow(); }
    Neighbours(const Neighbours&) = delete;

private:
    Ref<SceneObject> all_;
};

// Fixture for tests on real maps. It holds no map itself: Build loads one into the scene, and
// objects made on it by a test live as long as that test or its loop needs them.
class GroundTest : public ServerGame {
protected:
    // Build takes the BlockManager from its global instance, so there has to be a new one before a
    // test begins.
    GroundTest() : ServerGame(kSampleWorld) { BlockManager::SetInstance(Shared<BlockManager>::Make()); }
    // Steps a routine and lets the game run on in between, as loading needs frames to get on.
    // After 6000 rounds it gives up, so that a routine which never ends can't hang the tests.
    void Run(Routine routine) {
        HeldRoutine run(std::move(routine));
        for (int frames = 0; run.Step() && frames < 6000; ++frames)
            Frames();
    }
    // Returns when the art has been loaded. Loops call it for one map after the other and clear
    // nothing in between, relying on Reload for that.
    void Build(const NorwendData::MapInfo& map) {
        Run(BlockManager::GetInstance()->Art->Reload({map.fieldPaths.begin(), map.fieldPaths.end()}, {}));
    }
    // Whoever stands in a block with ways: where he is, and somebody who walks there.
    template <class F>
    void ForEachPerson(F test) {
        // Blocks whose map has no way points are passed over. For the others the order matters:
        // the map has to stand before Homes looks for the ground under the people, and the ways
        // have to be read before the test asks for a route.
        const auto& maps = DatabaseAsset::GetInstance();
        for (const auto& block : AllRows(Tables().BlockTable)) {
            const std::string path = maps.GetMapInfo(block->mapId).wayPointPath.Str();
            if (path.empty())
                continue;
            SCOPED_TRACE(path);
            Build(maps.GetMapInfo(block->mapId));
            Walker walker(scene.Root());
            WayPointSystem ways;
            Run(ways.Read(path));
            const auto homes = Homes(*block);
            for (const Vector3 home : homes)
                test(ways, walker, home);
        }
    }
    // Takes x and z from the table, but the height from the map, searching from 1 above zero.
    // Ground has to be there, as the result is used unasked; boats are left out first because they
    // have none.
    static std::vector<Vector3> Homes(
        const NorwendData::BlockData& block,
        LocalWorld::Blocks::BlockEventType type = LocalWorld::Blocks::BlockEventType::CHARACTER) {
        std::vector<Vector3> homes;
        for (const auto& one : LocalWorld::Blocks::In(block.areaCode, block.blockId))
            if (one.Type == type && !Floats(one))
                homes.push_back(Places::Below({one.Position.x, 1, one.Position.z}, 2)->point);
        return homes;
    }
    // A boat lies beside the ground on which the others stand.
    static bool Floats(const LocalWorld::Blocks::BlockEventData& one) { return one.Position.y < 0; }
    // The empty route is ruled out first, as Follow would call it a success. The message reads the
    // walker's place after the walk, so it names the spot where he stuck; without a route it is
    // still where he was before.
    static void ExpectWay(WayPointSystem& ways, Walker& walker, Vector3 start, Vector3 goal, float near) {
        const auto route = ways.FindRoute(start, goal, nullptr);
        EXPECT_TRUE(!route.empty() && walker.Follow(start, route, goal, near))
            << "from " << start.x << " " << start.z << " to " << goal.x << " " << goal.z << ", stuck at "
            << walker.Place().x << " " << walker.Place().z;
    }
};

}  // namespace

// Checks the points one by one, then that they hang together, then what happens to somebody who
// walks outwards from them.
TEST_F(GroundTest, EveryWayLeadsOverGroundThatCarries) {
    for (const auto& map : AllRows(Tables().MapTable)) {
        const std::string path = map->wayPointPath.Str();
        if (path.empty())
            continue;
        SCOPED_TRACE(path);
        Build(*map);
        Walker walker(scene.Root());
        WayPointSystem ways;
        Run(ways.Read(path));
        const auto& points = ways.DataDic();
        // Also makes sure that the file has been read at all; the search below starts from the
        // first point and needs one.
        ASSERT_GT(points.size(), 100u);
        for (const auto& [index, point] : points) {
            // CanStandAt accepts ground that is somewhat higher or lower, so the height of the
            // point itself needs a check of its own.
            const auto ground = Places::Below(point.Point, 1, 2);
            EXPECT_TRUE(ground && std::abs(ground->point.y - point.Point.y) < 0.3f) << index << " is no ground";
            EXPECT_TRUE(walker.CanStandAt(point.Point)) << index;
        }
        // From everywhere to the first one.
        std::set<int> reached{points.begin()->first};
        // Goes backwards from the first point, taking the list of a point as those from which one
        // gets to it. A point is walked from once, when it is first found, towards the one that
        // led to it. Together these walks show a way to the first point from everywhere: 150
        // points make 149 walks, however many links there are.
        std::vector<int> open{points.begin()->first};
        while (!open.empty()) {
            const auto& goal = *points.Find(open.back());
            open.pop_back();
            for (const int from : goal.ConnectIndexList)
                if (reached.insert(from).second) {
                    open.push_back(from);
                    EXPECT_TRUE(walker.Walk(points.Find(from)->Point, goal.Point)) << from << " to " << goal.Index;
                }
        }
        // Fewer reached than there are means that some points are cut off from the first.
        EXPECT_EQ(reached.size(), points.size());
        for (const auto& [index, point] : points)  // where the land ends, too
            EXPECT_GT(walker.Leave(point.Point).y, -5) << index;
    }
}

// The shore is as high as the land beside it, on water and on lava.
TEST_F(GroundTest, NobodyGetsFromAHillIntoARiver) {
    // Water begins to count at the depth at which CanStandAt refuses it. The 60 steps cover up to
    // 12, further than the 8 at which the river is looked for, so he has the chance to get into
    // it.
    constexpr float kDeep = 0.6f, kHill = 2, kBeside = 8, kAbove = 3, kSky = 20;
    constexpr int kEvery = 2, kEnd = 58, kSides = 8, kSteps = 60;
    // Places without ground or without a surface have the depth 0, so they count as dry, both when
    // a river is looked for and when he has arrived.
    const auto depthAt = [](Vector3 place) {
        const auto ground = Places::Below(place, kAbove);
        const auto surface = ground ? Places::Below(ground->point, kAbove, kAbove, LayerUtility::Water.Mask())
                                    : std::optional<RaycastHit>();
        return surface ? surface->point.y - ground->point.y : 0;
    };
    for (const std::uint32_t map : {1, 3}) {
        SCOPED_TRACE(map);
        Build(DatabaseAsset::GetInstance().GetMapInfo(map));
        Walker walker(scene.Root());
        int tried = 0;
        for (int x = -kEnd; x <= kEnd; x += kEvery)
            for (int z = -kEnd; z <= kEnd; z += kEvery) {
                // Looks down from above on a grid of 59 by 59 places. Whatever is hit first
                // decides, so land below a roof is left out.
                const auto hill = Places::Below({static_cast<float>(x), kSky, static_cast<float>(z)});
                if (!hill || hill->point.y < kHill || hill->GetObject().name != "OP_Land")  // but a roof
                    continue;
                for (int side = 0; side < kSides; ++side) {
                    const auto turn = Quaternion::Euler(0, 360.0f / kSides * static_cast<float>(side), 0);
                    const Vector3 way = turn * Vector3::Forward();
                    // Walking is worth it just where there is deep water 8 away in that direction.
                    // Of the eight directions, 45 degrees apart, a hill by a river may thus have
                    // two or three to try and one inland none.
                    if (depthAt(hill->point + way * kBeside) < kDeep)
                        continue;
                    ++tried;
                    EXPECT_LT(depthAt(walker.Go(hill->point, way, kSteps)), kDeep) << "from " << x << " " << z;
                }
            }
        // If no hill lay beside a river, nothing would have been walked and the test would pass
        // without having shown anything.
        EXPECT_GT(tried, 0);
    }
}

// Distance in the plane to the piece between the two ends, not to the endless line. For a way from
// 0 to 4 along x and a place at x 6, z 3 the share is 24 / 16 = 1.5, held at 1, so it is measured
// from the end: about 3.6. At x 1 the share is 0.25 and the distance 3. The ends must not lie
// above each other, as the length divides.
static float DistanceToWay(Vector3 place, Vector3 from, Vector3 to) {
    const Vector3 way = (to - from).Flat(), there = (place - from).Flat();
    return (there - way * Maths::Clamp(Dot(there, way) / way.SquaredLength(), 0.0f, 1.0f)).Length();
}

// People don't step aside: the player walks past them, and around them.
TEST_F(GroundTest, WhoeverLivesOrArrivesSomewhereHasRoomThere) {
    using LocalWorld::Blocks::BlockEventType;
    const auto& maps = DatabaseAsset::GetInstance();
    const auto blocks = AllRows(Tables().BlockTable);
    for (const auto& block : blocks) {
        SCOPED_TRACE(block->blockName.Str());
        Build(maps.GetMapInfo(block->mapId));
        Walker walker(scene.Root());
        // Takes no height: 1 is near enough to the ground for CanStandAt to find it.
        const auto expectRoom = [&](float x, float z) { EXPECT_TRUE(walker.CanStandAt({x, 1, z})) << x << " " << z; };
        expectRoom(0, -3);
        const auto entries = LocalWorld::Blocks::In(block->areaCode, block->blockId);
        ASSERT_FALSE(entries.empty());
        for (const auto& one : entries)
            if (one.Type != BlockEventType::LOCATION && !Floats(one))
                expectRoom(one.Position.x, one.Position.z);
        // What follows is about people beside the ways, so dungeons are done once their entries
        // have room.
        if (LocalWorld::Blocks::IsDungeon(block->areaCode))
            continue;
        expectRoom(-10, -2.5f);
        WayPointSystem ways;
        Run(ways.Read(maps.GetMapInfo(block->mapId).wayPointPath.Str()));
        const auto expectRoomAround = [&](float x, float z) {
            constexpr float kBothBodies = 0.8f;
            constexpr int kSides = 8, kBehind = 4;  // a lamp may stand at the end of a pier
            int free = 0;
            for (int i = 0; i < kSides; ++i) {
                const auto side = Quaternion::Euler(0, 360.0f / kSides * static_cast<float>(i), 0);
                const Vector3 aside = side * Vector3::Forward() * kBothBodies;
                // A place that is free adds 1. Four of the eight around a person are enough, so he
                // may have a wall or water on one side.
                free += walker.CanStandAt({x + aside.x, 1, z + aside.z});
            }
            EXPECT_GE(free, kSides - kBehind) << "around " << x << " " << z;
            // Goes over the links as pieces between two points, since somebody can stand in the
            // middle of a long one and far from both its ends.
            for (const auto& [index, point] : ways.DataDic())
                for (const int from : point.ConnectIndexList)
                    EXPECT_GT(DistanceToWay({x, 0, z}, ways.DataDic().Find(from)->Point, point.Point), kBothBodies)
                        << x << " " << z << " is on the way from " << from << " to " << index;
        };
        for (const auto& one : entries)
            if (one.Type == BlockEventType::CHARACTER && !Floats(one))
                expectRoomAround(one.Position.x, one.Position.z);
    }
}

// Not in the sea beside a pier, in a boat or in a house.
TEST_F(GroundTest, WagonsWaitWhereThereIsRoom) {
    // A wagon is wished 12 behind its owner, may be put elsewhere if there is no room, but not 30
    // or more away from him.
    constexpr float kBehind = 12, kBody = 2, kHalfWidth = 1.4f, kFar = 30;
    constexpr int kEvery = 5;  // of the points
    const auto& maps = DatabaseAsset::GetInstance();
    for (const auto& block : AllRows(Tables().BlockTable)) {
        const auto& map = maps.GetMapInfo(block->mapId);
        if (!block->norwendExist || map.wayPointPath.IsEmpty())
            continue;
        SCOPED_TRACE(block->blockName.Str());
        Build(map);
        Walker walker(scene.Root());
        WayPointSystem ways;
        Run(ways.Read(map.wayPointPath.Str()));
        for (const auto& [index, point] : ways.DataDic()) {
            if (index % kEvery)
                continue;
            // The direction turns with the index. As one point in five is taken, it goes 0, 200,
            // 40, 240 and so on, through nine directions before it repeats, so the wagons are
            // wished on all sides of their owners.
            const Vector3 owner = point.Point,
                          side = Quaternion::Euler(0, static_cast<float>(index * 40), 0) * Vector3(0, 0, kBehind);
            const auto place = NorwendPlaces::Near(owner, owner + side, kBody);
            ASSERT_TRUE(place) << owner.x << " " << owner.z;
            EXPECT_LT(Distance(*place, owner), kFar);
            // The middle alone could be free while a wheel hangs over a pier, so eight places on a
            // circle around it have to carry somebody, too.
            for (int i = 0; i < 8; ++i) {
                const Vector3 wheel =
                    *place + Quaternion::Euler(0, static_cast<float>(i) * 45, 0) * Vector3(0, 0, kHalfWidth);
                EXPECT_TRUE(walker.CanStandAt(wheel)) << wheel.x << " " << wheel.z;
            }
        }
    }
}

// Past pots, benches and houses, from wherever he asks for the way.
TEST_F(GroundTest, WhoeverAsksForTheWayToSomebodyGetsThere) {
    ForEachPerson([](WayPointSystem& ways, Walker& walker, Vector3 goal) {
        // Starts are the points within 40 whose index is a multiple of 7, which keeps the number
        // of walks for a person bounded. To arrive is to be within 1.5 of him.
        constexpr float kNear = 40, kBesideHim = 1.5f;
        constexpr int kEvery = 7;  // of the points
        for (const auto& [index, point] : ways.DataDic())
            if (index % kEvery == 0 && Distance(point.Point, goal) <= kNear)
                ExpectWay(ways, walker, point.Point, goal, kBesideHim);
    });
}

// Between barrels and the water, behind a bench, beside a pier: wherever he has got to by himself.
TEST_F(GroundTest, WhoeverHasGotSomewhereFindsTheWayFromThere) {
    ForEachPerson([](WayPointSystem& ways, Walker& walker, Vector3 home) {
        constexpr float kThere = 1.5f;
        constexpr int kDirections = 24, kFurthest = 40, kEvery = 10;  // steps
        const Vector3 goal = Places::Below({0, 1, -3}, 2)->point;
        // Makes 96 rounds: 24 directions, 15 degrees apart, with 10, 20, 30 and 40 steps. Round 30
        // has direction 6, which is 90 degrees, and 20 steps, up to 4 from home.
        for (int i = 0; i < kDirections * kFurthest / kEvery; ++i) {
            const auto turn = Quaternion::Euler(0, 360.0f / kDirections * static_cast<float>(i % kDirections), 0);
            // Go leaves him wherever things have stopped him. That makes the start a place which a
            // body can really reach, however narrow it is.
            const Vector3 start = walker.Go(home, turn * Vector3::Forward(), kEvery * (1 + i / kDirections));
            ExpectWay(ways, walker, start, goal, kThere);
        }
    });
}

// Where his body seems to fit nowhere: between barrels and a wall, on the banks of a river, on a hill.
TEST_F(GroundTest, WhoeverHasSlidSomewhereGetsOutAgain) {
    // Starts by the code of their map. They are used with the height given here, without a search
    // for the ground, because the exact spot is what matters.
    const std::map<std::uint32_t, std::vector<Vector3>> places{
        {1, {{-14.12f, -0.45f, -39.23f}, {-12.06f, 3.26f, -46.24f}, {-19.82f, 2.92f, 37.4f}}},
        {24, {{5.84f, -0.09f, 11.48f}, {6.88f, -0.09f, 11.01f}}}};
    for (const auto& [code, starts] : places) {
        const auto& map = DatabaseAsset::GetInstance().GetMapInfo(code);
        Build(map);
        Walker walker(scene.Root());
        WayPointSystem ways;
        Run(ways.Read(map.wayPointPath.Str()));
        for (const Vector3 start : starts)
            ExpectWay(ways, walker, start, Places::Below({0, 1, -5.7f}, 2)->point, 1.5f);
    }
}

// Where a finger meets the ground at a wall, barrels, a sign and the corners of a house are on its other side. Behind
// the stall the way turns close to its post.
TEST_F(GroundTest, NothingInTheVillageStopsWhoeverGoesWhereHeHasTapped) {
    constexpr std::uint32_t kVillage = 1;
    const auto& map = DatabaseAsset::GetInstance().GetMapInfo(kVillage);
    Build(map);
    Walker walker(scene.Root());
    WayPointSystem ways;
    Run(ways.Read(map.wayPointPath.Str()));
    const auto on = [](float x, float z) { return Places::Below({x, 1, z}, 2)->point; };
    // Fifteen walks. The first goal keeps the height 0 instead of being set on the ground like the
    // others.
    for (const Vector3 start : {on(0, -3), on(7, 0), on(-2, 13)})
        for (const Vector3 goal :
             {Vector3(1.67f, 0, 9.7f), on(2, 9.2f), on(-2.2f, -13.2f), on(-10.6f, 2.2f), on(-9.9f, 2.9f)})
            ExpectWay(ways, walker, start, goal, 0.8f);
    // Closer than the walks above: he has to get within 0.3, so stopping on the wrong side of the
    // post isn't enough.
    for (const Vector3 goal : {on(6.9f, 13.4f), on(7.6f, 14.1f), on(8.3f, 14.8f)})
        ExpectWay(ways, walker, on(0, -3), goal, 0.3f);
}

// Between the smith, the cook, his pot and his benches, and behind them.
TEST_F(GroundTest, WhoeverLooksForAMonsterGetsPastPeopleAndTheirThings) {
    using LocalWorld::Blocks::BlockEventType;
    constexpr std::uint32_t kArea = 101, kBlock = 1;
    const auto block = LocalWorld::Blocks::RowOf(kArea, kBlock);
    const auto& map = DatabaseAsset::GetInstance().GetMapInfo(block->mapId);
    Build(map);
    Walker walker(scene.Root());
    // Needs its name: without one the object would be destroyed at the end of this line and the
    // people would be gone. It also has to come before the starts are chosen, so that CanStandAt
    // meets their bodies.
    const Neighbours neighbours(scene.Root(), Homes(*block));
    WayPointSystem ways;
    Run(ways.Read(map.wayPointPath.Str()));
    std::vector<Vector3> starts{{3.31f, 0, -6}};  // he touches the cook and the pot
    // Tries 70 places, a step of 1 apart, and keeps those where he fits. The first start is in the
    // list without that question.
    for (int x = 0; x <= 9; ++x)
        for (int z = -9; z <= -3; ++z)
            if (const Vector3 start(static_cast<float>(x), 0, static_cast<float>(z)); walker.CanStandAt(start))
                starts.push_back(start);
    // Keeps the test from passing with hardly a start left, should the area be built over.
    EXPECT_GT(starts.size(), 30u);
    for (const Vector3 start : starts)
        for (const Vector3 monster : Homes(*block, BlockEventType::MONSTER))
            ExpectWay(ways, walker, Places::Below(start, 2)->point, monster, 1.5f);
}

// From the quay and the beach on both sides, along the land: nobody climbs out of the water.
TEST_F(GroundTest, TheWayOntoAPierBeginsAtItsLand) {
    constexpr std::uint32_t kHarbour = 2;
    const auto& map = DatabaseAsset::GetInstance().GetMapInfo(kHarbour);
    Build(map);
    Walker walker(scene.Root());
    WayPointSystem ways;
    Run(ways.Read(map.wayPointPath.Str()));
    const auto on = [](float x, float z) { return Places::Below({x, 1, z}, 2)->point; };
    // The goals lie further and further out along the pier, and the starts on both sides of it. A
    // route that took the nearest point in the plane could lead through the water.
    for (const float end : {-7.9f, -8.3f, -12.0f, -20.0f})
        for (const Vector3 start : {on(4, -5), on(-5, -9), on(7, -6), on(-4, -5), on(10, -4)})
            ExpectWay(ways, walker, start, on(0, end), 0.5f);
    // One of them touches the short pier.
    for (const Vector3 start : {on(16.13f, -7.75f), on(16.8f, -7)})
        for (const Vector3 goal : {on(0, -3), on(13.2f, -8.4f), on(14.1f, -8)})
            ExpectWay(ways, walker, start, goal, 0.3f);
    for (int side = 0; side < 360; side += 15) {  // along the shore, which he touches then
        const Vector3 way = Quaternion::Euler(0, static_cast<float>(side), 0) * Vector3::Forward();
        // Up to 2, 4 and 6 from the start in 24 directions; those that lead to the shore end
        // beside the water.
        for (const int steps : {10, 20, 30})
            ExpectWay(ways, walker, walker.Go(on(9.6f, -6.9f), way, steps), on(0, -3), 1.5f);
    }
}

// Sets up the boxes that catch the line from the entries of a block, then looks from above for
// water around its fishing spot and expects a box at the height of the surface.
TEST_F(GroundTest, WaterThatAnAnglerSeesTakesHisLine) {
    using Norwend::Network::mission_protocol::enum_event_type;
    constexpr float kSky = 30, kAbreast = 0.1f, kPool = 2.2f;  // between the stones around a spring
    constexpr int kFar = 44, kEvery = 4;
    int waters = 0;
    for (const auto& block : AllRows(Tables().BlockTable)) {
        const auto entries = LocalWorld::Blocks::In(block->areaCode, block->blockId);
        // Points into the entries, which therefore have to live as long as the spot is used.
        const auto spot = std::ranges::find(entries, static_cast<std::int32_t>(enum_event_type::fishing_spot),
                                            &LocalWorld::Blocks::BlockEventData::EventType);
        if (spot == entries.end())
            continue;
        SCOPED_TRACE(block->blockName.Str());
        Build(DatabaseAsset::GetInstance().GetMapInfo(block->mapId));
        // Collects the boxes of one map, so that they can be removed together before the next is
        // built; otherwise they could answer there for boxes that are lacking.
        auto& taps = scene.Root().AddChild("Taps");
        for (const auto& one : entries)
            if (one.EventType == enum_event_type::fishing_tap) {
                auto& tap = taps.AddChild("Tap");
                tap.layer = LayerUtility::FishingTapHit.Layer();
                tap.SetPosition(one.Position);
                tap.SetLocalAngles({0, one.RotationY, 0});
                tap.Add<BoxCollider>().size = one.Scale;
            }
        int seen = 0;
        const auto expectTap = [&](Vector3 water) {
            ++seen;
            // A box that merely lies somewhere above or below isn't enough: its upper side has to
            // be within 0.1 of the water.
            const auto tap = Places::Below(water, kSky, 2 * kSky, LayerUtility::FishingTapHit.Mask());
            EXPECT_TRUE(tap && std::abs(tap->point.y - water.y) < kAbreast) << water.x << " " << water.z;
        };
        for (int x = -kFar; x <= kFar; x += kEvery)
            for (int z = -kFar; z <= kFar; z += kEvery) {
                const Vector3 above = spot->Position + Vector3(static_cast<float>(x), kSky, static_cast<float>(z));
                // Searches water and solid things at once, so the first hit is what an angler sees
                // from above. Water under a bridge or under the ground isn't asked about.
                const auto water =
                    Places::Below(above, 0, 2 * kSky, LayerUtility::Water.Mask() | LayerUtility::MapCollision);
                const bool isWater = water && water->GetObject().layer == LayerUtility::Water.Layer();
                if (!isWater || water->GetObject().GetParent()->name == "OP_Lava")
                    continue;
                expectTap(water->point);
            }
        for (const auto* spring : scene.Root().FindAllBelow<MeshRenderer>())
            if (spring->GetObject().name == "OP_HotSpring") {  // which is only seen
                // The spring has a mesh but nothing that a search can hit, so it gets a collider
                // of the same shape on the layer of the water.
                auto& surface = spring->GetObject().AddChild("Surface");
                surface.layer = LayerUtility::Water.Layer();
                surface.Add<MeshCollider>().mesh = spring->mesh;
                const auto middle = Places::Below(surface.Position(), kSky, 2 * kSky, LayerUtility::Water.Mask());
                ASSERT_TRUE(middle);
                // Eight places on a circle whose radius grows with the spring: at a scale of 0.5
                // it is 1.1.
                for (int side = 0; side < 360; side += 45)
                    expectTap(middle->point + Quaternion::Euler(0, static_cast<float>(side), 0) *
                                                  Vector3(0, 0, kPool * surface.WorldScale().x));
            }
        // Adds 1 for a block in which water was seen, however much of it. The check at the end
        // wants at least four such blocks.
        waters += seen > 0;
        taps.DestroyNow();
    }
    EXPECT_GE(waters, 4);
}

// After a change of a map: ./run --show FieldHeightScanner
TEST_F(GroundTest, ServersKnowHowHighTheGroundLies) {
    constexpr float kAbove = 150, kWide = 0.05f;
    for (const auto& map : AllRows(Tables().MapTable)) {
        // Maps without an exported file are passed over; for the others the file has to agree with
        // the map as it is built now.
        const auto file = MapPlots::ExportPath(*map, false);
        if (!std::filesystem::exists(file))
            continue;
        SCOPED_TRACE(file);
        const auto plots = MapPlots::Read(Files::Read(file), false);
        ASSERT_TRUE(plots);
        Build(*map);
        for (int i = 0; i < 100; ++i) {
            // Half an interval moves the places away from whole numbers, where two plots could
            // meet and either might answer.
            const float half = plots->plotInterval / 2;
            // A hundred places spread over the map: x jumps by 7 and wraps around while z goes up
            // by 1. Round 20 gives -10 and -30, before the half is added. As 7 and 100 share no
            // factor, no x comes twice.
            const Vector3 place(static_cast<float>(i * 7 % 100 - 50) + half, kAbove, static_cast<float>(i - 50) + half);
            const auto hit =
                Physics::SphereCast({place, {0, -1, 0}}, kWide, Physics::kEndless, LayerUtility::MapHit.Mask());
            ASSERT_TRUE(hit);
            // A place for which the file has no height counts as 0, so it passes just where the
            // ground lies at 0 as well.
            EXPECT_NEAR(plots->HeightAt(place).value_or(0), hit->point.y, 0.02f) << place.x << " " << place.z;
        }
    }
}

// A battle needs a map, its second kind of export, and ground for fighters in the middle.
TEST_F(GroundTest, ServersKnowWhereBattlesAreFought) {
    for (const auto& battle : AllRows(Tables().BattleTable)) {
        const auto map = FirstRow(Tables().MapTable, &NorwendData::MapInfo::id, battle->mapCode);
        ASSERT_TRUE(map);
        EXPECT_TRUE(std::filesystem::exists(MapPlots::ExportPath(*map, true))) << map->id;
        EXPECT_TRUE(LocalWorld::Ground::CarriesFighters(map->id, 0, 0)) << map->id;
    }
    // The loop above expects nothing but a yes. These two places show that the answer can also be
    // no.
    constexpr std::uint32_t kHalls = 12, kBurntLand = 14;
    EXPECT_FALSE(LocalWorld::Ground::CarriesFighters(kHalls, -13, 8));       // a pool
    EXPECT_FALSE(LocalWorld::Ground::CarriesFighters(kBurntLand, -38, 19));  // lava
}

// Dungeons have the same guard at each door, who says so.
TEST_F(GroundTest, NobodyLivesInTwoAreas) {
    std::map<int, std::uint32_t> homes;
    for (const auto& block : AllRows(Tables().BlockTable)) {
        if (LocalWorld::Blocks::IsDungeon(block->areaCode))
            continue;
        for (const auto& one : LocalWorld::Blocks::In(block->areaCode, block->blockId))
            if (one.Type == LocalWorld::Blocks::BlockEventType::CHARACTER)
                EXPECT_EQ(homes.try_emplace(one.TypeID, block->areaCode).first->second, block->areaCode)
                    << one.UnitName;
    }
    EXPECT_GT(homes.size(), 10u);
}

TEST_F(GroundTest, WhoeverAQuestLeadsToLivesThere) {
    int people = 0;
    for (const auto& quest : AllRows(Tables().QuestTable))
        if (quest->npcindexid) {
            // Counts quests that name somebody, not different people; it shows that the check has
            // had something to do. An index of 0 means that the quest leads to nobody.
            ++people;
            const auto entries = LocalWorld::Blocks::In(quest->areaCode, quest->blockid);
            EXPECT_TRUE(std::ranges::any_of(entries, [&](const auto& one) {
                return one.Type == LocalWorld::Blocks::BlockEventType::CHARACTER && one.UniqueID == quest->npcindexid;
            })) << quest->name.Str();
        }
    EXPECT_GT(people, 0);
}
