/*
 * Checks how AutoMoveModel leads the player along way points to a goal and what it tells him on
 * the way. The fixture puts a player and a short way into the world and installs the managers that
 * the model works with. A test then requests a move, may change the route or the area, and calls
 * Attainment itself in place of walking there. The texts are read from FieldNotificationModel.
 */
#include "engine/ComponentType.h"
#include "field/blocks/BlockManager.h"
#include "field/scene/FieldManager.h"
#include "field/ways/WayPointSystem.h"
#include "masterdata/PersonTableData.h"
#include "models/hud/FieldNotificationModel.h"
#include "models/map/AutoMoveModel.h"
#include "models/quest/QuestModel.h"
#include "tests/models/character/OwnedCharacters.h"
#include "tests/world/InWorld.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend;
using namespace Norwend::Models;

// Somebody to walk to.
class Goal : public Zoz::FieldObjectData {
public:
    std::uint64_t NpcCode() const override { return 5; }
    bool IsEnemy() const override { return true; }
    Ptr<const NorwendData::PersonTableData> PersonData() const override { return &person; }
    NorwendData::PersonTableData person{.code = 8};
};
COMPONENT(Goal);

namespace {

// A way from (0, 0, 0) to (40, 0, 0) by way of (20, 0, 20).
class AutoMoveTest : public OwnedCharactersTest {
protected:
    AutoMoveTest()
        : OwnedCharactersTest(R"({
            "QuestTable": {"3": {"code": 3, "clearType": 2, "category": 1}},
            "StringTable": {"DIC_MENU_NOTIFICATION_AUTOMOVE_ROUTE_NOT_FOUND": "no way", "DIC_MENU_NOTIFICATION_AUTOMOVE_SET": "go",
                "DIC_MENU_NOTIFICATION_AUTOMOVE_ATTAINMENT": "there", "DIC_MAP_AUTO_TARGET_NOT_FOUND": "nobody",
                "DIC_QUEST_COLLECT_ITEM_NOTIFY": "collect"},
            "GameSettings": {"HABITAT_BEAST_SEARCH_LENGTH": ["10"]}})") {
        Zoz::FieldManager::SetInstance(std::make_shared<Zoz::FieldManager>());
        // Self is a member with its own initialiser, so it exists before this body runs.
        Zoz::FieldManager::GetInstance()->Self = self;
        Zoz::BlockManager::SetInstance(std::make_shared<Zoz::BlockManager>());
        const auto blocks = Zoz::BlockManager::GetInstance();
        blocks->NowBlockMapID = 12;
        blocks->WayPoint = std::make_shared<Zoz::WayPointSystem>();
        // Links are entered at both ends: 1 names 2 and 2 names 1. Points 1 and 3 are not linked
        // to each other, so a way between them has to pass 2.
        blocks->WayPoint->SetPoints(
            {{1, {0, 0, 0}, {2}, false}, {2, {20, 0, 20}, {1, 3}, false}, {3, {40, 0, 0}, {2}, false}});
    }
    // Takes the notifications out as it reads them, so a later call tells only what has come
    // since.
    std::string Told() {
        std::string told;
        while (const auto text = FieldNotificationModel::Get().Pop())
            told += *text + " ";
        return told;
    }
    Zoz::SelfPlayerFieldData& self = InWorld<Zoz::SelfPlayerFieldData>();
    AutoMoveModel& model = AutoMoveModel::Get();
};

}  // namespace

TEST_F(AutoMoveTest, StopsInFrontOfWhomeverItWalksTo) {
    auto& goal = InWorld<Goal>();
    goal.GetObject().SetPosition({40, 0, 0});
    goal.BodyRadius = 0.6f;
    self.BodyRadius = 0.4f;
    model.RequestAutoMove(goal, false);
    ASSERT_TRUE(model.IsAutoMoving());
    // The two radii make up the distance, 0.6 + 0.4 = 1, so the bodies touch without overlapping.
    EXPECT_NEAR(Distance(*model.TargetPoint, goal.GetObject().Position()), 1, 0.01f);
}

TEST_F(AutoMoveTest, WalksToSomebodyAndArrives) {
    auto& goal = InWorld<Goal>();
    goal.GetObject().SetPosition({40, 0, 0});
    model.RequestAutoMove(goal, true);
    ASSERT_TRUE(model.IsAutoMoving());
    EXPECT_EQ(*model.TargetPoint, goal.GetObject().Position());
    EXPECT_GT(model.PointList.size(), 1u);
    EXPECT_EQ(model.AreaMapCode, 12u);
    EXPECT_TRUE(model.IsTarget(goal));
    // A changed route begins at the given point and turns the start and end notices off. The area
    // change after it drops the goal as an object, but the walk to its place goes on.
    model.RequestRouteChange({20, 0, 20});
    EXPECT_EQ(model.PointList.front(), Vector3(20, 0, 20));
    EXPECT_FALSE(model.NotifyOnStartEnd);
    model.OnInitializeAreaImmediatelyFollowing(false);
    EXPECT_FALSE(model.TargetObjectSpecified());
    EXPECT_TRUE(model.IsAutoMoving());
    // With quest 3 set, arriving tells \"collect\" in place of \"there\".
    model.SetAutoQuestId(3);
    model.Attainment();
    EXPECT_FALSE(model.IsAutoMoving());
    EXPECT_EQ(Told(), "collect ");  // that he has set out is no news any more
}

TEST_F(AutoMoveTest, TellsWhenThereIsNoWay) {
    auto& goal = InWorld<Goal>();
    goal.GetObject().SetPosition({4000, 0, 0});
    bool isFound = false;
    // The goal is far beyond the last way point at x = 40. Both ways of asking fail, the callback
    // is not run, and the same text is told once for the two.
    model.RequestAutoMove(goal, true);
    model.RequestAutoMove(goal.GetObject().Position(), true, 0, {this, [&] { isFound = true; }});
    EXPECT_FALSE(model.IsAutoMoving() || isFound);
    EXPECT_EQ(Told(), "no way ");  // once
}

TEST_F(AutoMoveTest, LooksForTheMonstersOfAHabitat) {
    auto& beast = InWorld<Goal>();
    beast.GetObject().SetPosition({30, 0, 0});
    Zoz::FieldManager::GetInstance()->CharacterList[1] = beast;
    // The last number, 8, is the code of the beast's person row. On arrival the model looks for
    // such a beast within 10: at 30 there is nobody, at 5 it is found. The search uses up the
    // reservation either way it is ended here, and DropGoals cancels it beforehand.
    model.ReserveHabitatAutoMove(1, 2, 3, 8);
    model.Attainment();
    EXPECT_EQ(Told(), "nobody ");
    EXPECT_FALSE(model.IsReservedHabitatAutoMove());
    beast.GetObject().SetPosition({5, 0, 0});
    model.ReserveHabitatAutoMove(1, 2, 3, 8);
    model.Attainment();
    EXPECT_EQ(Told(), "");

    model.ReserveHabitatAutoMove(1, 2, 3, 8);
    model.DropGoals();  // the player goes elsewhere
    EXPECT_FALSE(model.IsReservedHabitatAutoMove());
}
