/*
 * Moves the player through a whole game to see where taps, quests, guide entries and server
 * messages bring him. Travel() takes him to another area and waits until he can walk; TapFrom()
 * places him, aims the camera and taps; WalkInPeace() then runs frames until he arrives or his
 * time is up. Pass() and ExpectPassage() tell a change of block by the user model. Their fatal
 * checks end only the function they stand in, so callers that must not go on wrap them in
 * ASSERT_NO_FATAL_FAILURE.
 */
#include <set>

#include "characters/parts/CharacterMaterialColorController.h"
#include "core/input/InputControl.h"
#include "direction/cameras/CameraUtil.h"
#include "engine/Camera.h"
#include "engine/Input.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldNorwends.h"
#include "field/scene/FieldTouch.h"
#include "localworld/Blocks.h"
#include "localworld/WorldTables.h"
#include "masterdata/AdventurerGuideData.h"
#include "masterdata/BlockData.h"
#include "masterdata/EliteDungeonData.h"
#include "masterdata/MapInfo.h"
#include "masterdata/Rows.h"
#include "masterdata/lookups/Maps.h"
#include "models/guide/AdventurerGuideModel.h"
#include "models/login/UserInfoModel.h"
#include "models/map/AutoMoveModel.h"
#include "tests/app/RoadGame.h"
#include "ui/features/guide/UIAdventurerGuideDetailWindow.h"
#include "ui/features/guide/UIAdventurerGuideWindow.h"
#include "ui/windows/WayBack.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/NorwendFieldData.h"
#include "world/objects/Places.h"
#include "world/objects/RemoteObjectController.h"
#include "world/objects/SelfPlayerFieldData.h"

using Norwend::Models::AutoMoveModel;

// Walks that lead through the gate between two blocks, in a whole game.
class GatesTest : public RoadGame {
protected:
    GatesTest() {
        // Twenty frames make a second, so WalkInPeace(8, goal) runs at most some 160 of them.
        frameSeconds = 0.05f;
        EnterField();
        world.Tell("field alone");
    }
    static std::uint32_t Block() { return Norwend::Models::UserInfoModel::Get().MasterAreaBlock; }
    static std::uint32_t Area() { return Norwend::Models::UserInfoModel::Get().MasterAreaCode(); }
    static std::set<std::uint32_t> AreasWithGates() {
        // An area comes up once for each of its blocks with a gate, and the set keeps it to a
        // single visit.
        std::set<std::uint32_t> areas;
        for (const auto& block : AllRows(LocalWorld::WorldTables().BlockTable))
            if (const auto map = MapTableHelper::Get(block->mapId);  // one without ways is for wagons
                map && !map->wayPointPath.Str().empty() && LocalWorld::Blocks::GateIn(block->areaCode, block->blockId))
                areas.insert(block->areaCode);
        return areas;
    }
    bool CanWalk() {
        const auto field = FieldManager::GetInstance();
        // Self is tested before it is read, since this is polled while areas and blocks change and
        // he may be missing.
        return IsInField() && field->Self && field->Self->IsEnable && !field->IsFieldLoading;
    }
    void Travel(std::uint32_t area) {
        auto& players = world.game.players;
        auto& player = *players.Connected().front();
        for (const auto& dungeon : AllRows(LocalWorld::WorldTables().EliteDungeonTable))
            if (dungeon->locationCode == area)
                player.Boost(dungeon->buffItemCode, 1);  // else he is asked whether he wants to stay
        // Raised only after the boosts, or the question would hold him up and the wait below would
        // run out.
        players.OnLead.Raise(player, area);
        EXPECT_TRUE(Until([&] { return Area() == area && CanWalk(); })) << Shown();
    }
    void Pass(std::uint32_t before) {
        ASSERT_TRUE(Until([&] { return Block() != before && CanWalk(); })) << Shown();
    }
    // He stands on one place and taps another one, which is returned as it lies on the ground.
    static Vector3 TapFrom(Vector3 here, Vector3 there) {
        // The search starts 2 above the given place, so the tests needn't know the exact height of
        // the ground. Its result is used unchecked: there has to be ground at both places.
        const auto on = [](Vector3 place) { return Places::Below(place + Vector3(0, 2, 0), 2)->point; };
        const Vector3 from = on(here), to = on(there);
        FieldManager::GetInstance()->Self->RemoteCtrl->OnRecvTeleport(from);
        auto& eye = *CameraUtil::FindMainCameraObject();
        // The eye goes 5 back from him, away from the goal, and 4 up: for a walk from (0, 0, 0) to
        // (0, 0, 3) it stands at (0, 4, -5). The places must differ in x or z, or there is no
        // direction to normalize.
        eye.SetPosition(from + (from - to).Flat().Normalized() * 5 + Vector3(0, 4, 0));
        eye.LookAt(to);
        // The screen point depends on the camera, so it is worked out only after the eye has been
        // placed and turned.
        InputControl::GetInstance()->ScreenTapped.Raise(nullptr, Vector2(eye.Get<Camera>().WorldToScreenPoint(to)));
        return to;
    }
    // Where he is then, or as soon as he is there. No monster that he meets stops him.
    Vector3 WalkInPeace(float seconds, Vector3 goal) {
        const auto field = FieldManager::GetInstance();
        // He counts as arrived within 0.5, a little closer than the 0.6 that the tests demand, so
        // that stopping here doesn't fail them.
        for (; seconds > 0 && field->Self && Distance(field->Self->GetObject().Position(), goal) > 0.5f;
             seconds -= frameSeconds) {
            field->Touches->SetBlockObjectTouchThrough();
            Frame();
        }
        // Without a player the answer is a place far from the goals, so a check that he has
        // arrived fails.
        return field->Self ? field->Self->GetObject().Position() : Vector3(-99, 0, 0);
    }
    // He sees the other block, and stays there.
    void ExpectPassage(std::uint32_t before) {
        ASSERT_NO_FATAL_FAILURE(Pass(before));
        const std::uint32_t behind = Block();
        // Three seconds, about 60 frames, in which a gate that takes him back at once would show
        // as another block.
        for (float time = 0; time < 3; time += frameSeconds) {
            Frame();
            ASSERT_EQ(Block(), behind);
        }
        EXPECT_FALSE(AutoMoveModel::Get().IsAutoMoving());
    }
};

TEST_F(GatesTest, AWalkToAnyGateEndsBehindIt) {
    for (const std::uint32_t area : AreasWithGates()) {
        Travel(area);
        // The second round starts in the block where the first one ended, so the way back is tried
        // too.
        for (int way = 0; way < 2; ++way) {
            SCOPED_TRACE(std::to_string(area) + " block " + std::to_string(Block()));
            const auto gate = LocalWorld::Blocks::GateIn(area, Block());
            // The area has a gate somewhere, but not necessarily in the block where he is now.
            if (!gate)
                continue;
            AutoMoveModel::Get().RequestAutoMove(gate->Position, true);
            ASSERT_NO_FATAL_FAILURE(ExpectPassage(Block()));
        }
    }
}

TEST_F(GatesTest, ATapThroughTheWagonMeansTheGroundBehindIt) {
    const auto field = FieldManager::GetInstance();
    const auto wagon = field->Norwends->SelfNorwendFieldData();
    ASSERT_TRUE(wagon && wagon->ColorCtrl);
    const Vector3 from = field->Self->GetObject().Position(), to = from + Vector3(0, 0, 3);
    // The wagon stands on the very place that is tapped, so the finger reaches the ground only if
    // the wagon lets it through.
    wagon->GetObject().SetPosition(to);
    wagon->ColorCtrl->SetAlpha(0.3f, 1);  // he looks through it
    const Vector3 goal = TapFrom(from, to);
    EXPECT_LT(Distance(WalkInPeace(5, goal), goal), 0.6f);
}

TEST_F(GatesTest, ATapBesideTheButtonsOfTheMenuLeadsNowhere) {
    WindowManager::CreateAndOpen(WindowIndex::GameMenu);
    ASSERT_TRUE(Until([] { return WindowManager::IsActivedMenu(); }));
    const Vector3 from = FieldManager::GetInstance()->Self->GetObject().Position();
    const Vector3 goal = TapFrom(from, from + Vector3(0, 0, 3));
    // The goal is 3 away at first. With more than 2 left, he has come less than 1 nearer in three
    // seconds.
    EXPECT_GT(Distance(WalkInPeace(3, goal), goal), 2);
}

// From beside them: through their railings, over the water.
TEST_F(GatesTest, ATapOnABridgeOrAPierLeadsOntoItFromItsLand) {
    constexpr std::uint32_t kVillage = 101, kHarbour = 102, kLanternIsle = 111, kMountains = 201;
    const struct {
        std::uint32_t area;
        Vector3 from, to;
    } cases[] = {
        {kVillage, {-12.5f, 0, -10.8f}, {-15.5f, 0, -3.9f}},
        {kVillage, {-11, 0, -1}, {-15, 0, -4}},
        {kHarbour, {7, 0, -6}, {0, 0, -14}},
        {kHarbour, {-5, 0, -9}, {0, 0, -11}},
        {kLanternIsle, {8.4f, 0, -33.6f}, {1, 0, -41}},
        {kMountains, {19.8f, 0, -5.4f}, {14.6f, 0, 2}},
    };
    for (const auto& [area, from, to] : cases) {
        SCOPED_TRACE(std::to_string(area) + ": " + std::to_string(to.x) + " " + std::to_string(to.z));
        // Rows of the same area stand together, which keeps the journeys few; a new row that is
        // out of order only costs another one.
        if (Area() != area)
            Travel(area);
        const Vector3 goal = TapFrom(from, to);
        // The longest of these ways, from (7, -6) to (0, -14), measures about 10.6 in a straight
        // line, so he has to make at least 1.3 a second to be there in time.
        const Vector3 end = WalkInPeace(8, goal);
        EXPECT_LT(Distance(end, goal), 0.6f) << end.x << " " << end.z;
    }
}

TEST_F(GatesTest, ATapOnTheOtherBankLeadsNobodyThroughTheGateOnTheBridge) {
    const Vector3 goal = TapFrom({-10, 0, -9}, {-27, 0, -8});
    // He starts at x -10, 17 short of the goal. Above -17 he has gone less than 7 of them, and the
    // block must still be the first.
    EXPECT_GT(WalkInPeace(6, goal).x, -17);
    EXPECT_EQ(Block(), 1u);
}

TEST_F(GatesTest, OnlyTheWayToAQuestGoesOnBehindAGate) {
    constexpr std::uint32_t kFoxesInTheHollow = 2, kFishInTheVillage = 9;
    auto& way = AutoMoveModel::Get();
    way.SetAutoQuestId(kFoxesInTheHollow);
    way.CallAutoMoveAtQuest(false);
    ASSERT_NO_FATAL_FAILURE(Pass(1));
    // Behind the gate the walk has to start again by itself. The second quest then leads back out
    // of block 2 and on to its goal, where the walk ends.
    EXPECT_TRUE(Until([&] { return way.IsAutoMoving(); }));
    way.SetAutoQuestId(kFishInTheVillage);
    way.CallAutoMoveAtQuest(false);
    ASSERT_NO_FATAL_FAILURE(Pass(2));
    EXPECT_TRUE(Until([&] { return way.IsAutoMoving(); }));
    EXPECT_TRUE(Until([&] { return !way.IsAutoMoving(); }));

    // He has been at the water, and leaves by himself.
    Input::KeyGoesDown(KeyCode::W);
    Frame();
    Frame();
    Input::KeyGoesUp(KeyCode::W);
    world.Tell("field move");
    // This passage belongs to no quest walk, so it must end where it comes out: the block stays
    // the same and no automatic walk follows.
    ExpectPassage(1);
}

TEST_F(GatesTest, HeGoesWhereTheServerSendsHimWhileABlockLoads) {
    const Vector3 goal{6, 0, 0};
    world.Tell("field move");
    world.game.players.Connected().front()->sender.A2C_show_moveguide(true, {goal.x, goal.y, goal.z});
    ASSERT_NO_FATAL_FAILURE(Pass(1));
    const auto left = [&] { return Distance(FieldManager::GetInstance()->Self->GetObject().Position().Flat(), goal); };
    // Measured only when the new block is ready. What he gains from here on shows that the guide,
    // sent before the change, is still followed after it.
    const float before = left();
    WalkInPeace(2, goal);
    EXPECT_LT(left(), before - 1);
}

// To the signposts that it names, in whatever area they are.
TEST_F(GatesTest, TheGuideBookLeadsToWhereItSays) {
    // Such a code is the area times ten plus the block: 101 * 10 + 2 = 1012.
    constexpr std::uint32_t kHarbour = 102, kHollow = 1012;
    Travel(kHarbour);
    UIAdventurerGuideWindow::OpenAdventureGuideWindow();
    // A reference, so that the wait below sees the list being filled.
    const auto& goals = Norwend::Models::AdventurerGuideModel::Get().adventurerGuideInfoList;
    ASSERT_TRUE(Until([&] { return !goals.empty(); }));
    const auto goal = std::ranges::find_if(goals, [](const auto& one) { return one->Data->conditionCode == kHollow; });
    ASSERT_NE(goal, goals.end());
    EXPECT_FALSE((*goal)->UpdateCleared());
    UIAdventurerGuideDetailWindow::OpenAdventurerGuideDetailWindow(*goal);
    Press("UIAdventurerGuideDetailWindow.OnClickTransition");
    ASSERT_TRUE(Until([] { return static_cast<bool>(WindowManager::GetWindow(WindowIndex::NorwendWarpWindow)); }));
    // Takes the place of what the window would do on closing. If the journey ran the way back, the
    // test would fail here.
    WindowManager::GetWindow(WindowIndex::NorwendWarpWindow)->ActionOnClose =
        WayBack::To(+[] { ADD_FAILURE() << "he has gone on, not back"; });
    Press("UINorwendWarpWindow.OnConfirm");
    EXPECT_TRUE(Until([&] { return (*goal)->UpdateCleared(); })) << Shown();
    EXPECT_EQ(Area() * 10 + Block(), kHollow);
    EXPECT_TRUE(Until([] { return !AutoMoveModel::Get().autoQuestId(); })) << "his next journey would end here again";
}

TEST_F(GatesTest, WhoTravelsToAKitchenSeesItOnTheMapThere) {
    constexpr std::uint32_t kHarbour = 102, kVillage = 1011;
    // He sets out from 102, so that block 1 of area 101, which is 1011, lies in another area and
    // the map has to open after a real journey.
    Travel(kHarbour);
    WindowManager::CreateAndOpen(WindowIndex::OthersPopupMenuWindow);
    ASSERT_TRUE(Until([] { return WindowManager::IsActiveWindow(WindowIndex::OthersPopupMenuWindow); }));
    Press("UIOthersPopupMenuWindow.OnClickFish");
    Press("UIOthersPopupMenuWindow.OnClickKitchenPlace");
    ASSERT_TRUE(Until([] { return WindowManager::IsActiveWindow(WindowIndex::NorwendWarpWindow); }));
    Press("UINorwendWarpWindow.OnConfirm");
    EXPECT_TRUE(Until([] { return WindowManager::IsActiveWindow(WindowIndex::ExpandMap); })) << Shown();
    EXPECT_EQ(Area() * 10 + Block(), kVillage);
}
