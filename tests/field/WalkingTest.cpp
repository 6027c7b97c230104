/*
 * Moves the player's character about a small field and checks where taps, requested walks and the
 * autopilot take him. The fixture lays the way points, listens for the focused character and
 * enters; the tests then send server messages, touch the screen through InputControl, or ask
 * AutoMoveModel and AutopilotManager directly. Step lets game time pass, and the distance since
 * the last Begin, as given by Gone, tells whether he has walked. The models are reached through
 * singletons, so the tests of the autopilot set a new AutopilotManager before they use it.
 */
#include <algorithm>

#include "core/WindowIndex.h"
#include "core/input/InputControl.h"
#include "engine/Camera.h"
#include "engine/Collider.h"
#include "field/blocks/BlockArt.h"
#include "field/scene/FieldTouch.h"
#include "field/scene/SelfMovement.h"
#include "field/ways/AutopilotManager.h"
#include "field/ways/WayPointSystem.h"
#include "masterdata/MapInfo.h"
#include "masterdata/TextOf.h"
#include "models/hud/FieldNotificationModel.h"
#include "models/map/AutoMoveModel.h"
#include "models/story/StoryMode.h"
#include "protocol/battle_playerinformation_struct.h"
#include "protocol/vector3_struct.h"
#include "tests/field/FieldGame.h"
#include "ui/features/hud/UIFieldMarks.h"
#include "ui/widgets/Active3DUIRoot.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WaitOverlay.h"

using namespace Norwend::Zoz;
using Norwend::Models::AutoMoveModel;
using Norwend::Models::FieldNotificationModel;

// The player's character, on a plain with a way to the east.
class WalkingTest : public FieldGame {
public:
    // Public, as is OnTouch, because the tests name them as &WalkingTest::..., and C++ lets a
    // derived class form such a pointer to a protected member only through its own name. OnGoal is
    // bound in this class itself and can stay protected. Only the command "esc" is counted.
    void OnCommand(const std::string& text) { asked += text == "esc"; }
    void OnTouch() { ++touches; }

protected:
    WalkingTest() {
        auto& ways = BlockManager::GetInstance()->WayPoint;
        ways = Shared<WayPointSystem>::Make();
        // Two points 60 apart, each naming the other as its neighbour, so he can be led both ways.
        ways->SetPoints({{1, {0, 0, 0}, {2}, false}, {2, {60, 0, 0}, {1}, false}});
        // Bound before entering, so that no change of the focus is missed.
        field->Touches->OnFocusedCharacterUpdate.Add(this, &WalkingTest::OnGoal);
        Enter();
    }
    // Follows the latest change: a null reference means that nobody is focused any more.
    void OnGoal(Ref<FieldObjectData> goal) { hasGoal = static_cast<bool>(goal); }
    // A monster on the way to the east.
    std::uint32_t PlaceMonster() {
        // A reference and not a copy, so the shift of 40 stays in the record. A second call in the
        // same test would place the monster 80 to the east of where it was at first.
        auto& monster = records.monsters[0];
        monster.baseinformatin.position.position.x += 40;
        server.sender.A2C_block_pop_object({monster});
        // The object has to be built before a test can look it up by the id returned here.
        Step(1);
        return monster.baseinformatin.objectid;
    }
    std::vector<Ref<SceneObject>> PlaceRocksAroundHim() {
        std::vector<Ref<SceneObject>> rocks;
        // Builds a closed cell. The rock at x 1.5 is 1 thick and 4 long, so it covers x from 1 to
        // 2 and z from -2 to 2; the one at z 1.5 covers the same the other way round. They overlap
        // at the corners, and an opening of 2 by 2 remains around him.
        for (const Vector3 side : {Vector3(1, 0, 0), Vector3(-1, 0, 0), Vector3(0, 0, 1), Vector3(0, 0, -1)}) {
            auto& rock = scene.Root().AddChild("Rock");
            rock.layer = LayerUtility::MapHit.Layer();
            rock.SetPosition(field->Self->GetObject().Position() + side * 1.5f);
            rock.Add<BoxCollider>().size = Vector3(side.x ? 1.0f : 4.0f, 10, side.z ? 1.0f : 4.0f);
            rocks.emplace_back(rock);
        }
        return rocks;
    }
    // The straight distance from where Begin was last called, without height. It isn't the length
    // of the way, so walking there and back gives 0.
    float Gone() { return Distance(field->Self->GetObject().Position().Flat(), begin_.Flat()); }
    void Begin() { begin_ = field->Self->GetObject().Position(); }
    bool hasGoal = false;
    int asked = 0, touches = 0;

private:
    Vector3 begin_;
};

TEST_F(WalkingTest, AWayThatIsShownDuringATalkIsWalkedAfterIt) {
    StoryMode::IsDramaMode = true;
    Begin();
    server.sender.A2C_show_moveguide(true, {50, 0, 0});
    Step(10);
    // The guide was sent during the talk, and even ten seconds don't move him. The six after it
    // must, without the guide being sent again.
    EXPECT_LT(Gone(), 0.5f);
    StoryMode::IsDramaMode = false;
    Step(6);
    EXPECT_GT(Gone(), 5);
}

// He has just arrived, and the server is still asked for news. What he presses meanwhile is no place to go to, and
// after a long story he has forgotten where he wanted to go.
TEST_F(WalkingTest, ATapOnTheFieldCountsAsSoonAsHeMayWalk) {
    InputControl::makeInstance();
    // InputControl has to exist first; the other tests with taps keep the same order.
    field->Movement->InitializeInteractive();
    auto& eye = scene.Root().AddChild("Eye");
    eye.tag = "MainCamera";
    const auto& camera = eye.Add<Camera>();
    auto& waiting = ui.AddChild("Waiting").Add<WaitOverlay>().GetObject();
    auto& button = ui.AddChild("Button");
    struct Case {
        SceneObject* touched;
        float seconds;
        bool counts;
    };
    // A tap counts on the bare field and on the overlay of waiting, but not on a button. The last
    // case is a good tap too, but it is ten seconds old when he may walk again.
    for (const auto& [touched, seconds, counts] :
         {Case{nullptr, 0.1f, true}, {&waiting, 0.1f, true}, {&button, 0.1f, false}, {nullptr, 10, false}}) {
        // Read anew for each case, since he has walked in some of those before, and the camera has
        // to follow for the screen points to be right.
        const Vector3 self = field->Self->GetObject().Position();
        eye.SetPosition(self + Vector3(0, 5, -8));
        eye.LookAt(self);
        Begin();
        for (const bool isPressed : {true, false})  // he has turned the camera before
            InputControl::GetInstance()->OnScreenPressed(nullptr, isPressed, Vector2(camera.WorldToScreenPoint(self)));
        // He can't walk from here on, so the tap has to be remembered until he can.
        field->Self->IsEnable = false;
        for (const bool isPressed : {true, false})
            InputControl::GetInstance()->OnScreenPressed(touched, isPressed,
                                                         Vector2(camera.WorldToScreenPoint(self + Vector3(3, 0, 0))));
        Step(seconds);
        EXPECT_LT(Gone(), 0.1f);
        field->Self->IsEnable = true;
        Step(2);
        // The tap was 3 units to the east. More than 2 within two seconds means that he went
        // there, and otherwise he has stayed.
        EXPECT_EQ(Gone() > 2, counts);
    }
}

// He taps its ring, before which a villager stands.
TEST_F(WalkingTest, WhoeverIsLedSomewhereGoesThereByATapOnItsRing) {
    InputControl::makeInstance();
    field->Movement->InitializeInteractive();
    ui.AddChild("Marks").Add<Active3DUIRoot>();
    const Vector3 self = field->Self->GetObject().Position(), place = self + Vector3(6, 0, 0);
    auto& eye = scene.Root().AddChild("Eye");
    eye.tag = "MainCamera";
    const auto& camera = eye.Add<Camera>();
    eye.SetPosition(place + Vector3(0, 5, -8));
    eye.LookAt(place);
    server.sender.A2C_block_pop_object({records.villagers[0]});
    Step(1);
    // The camera looks from z -8, so 0.8 less in z puts the villager between it and the ring,
    // where he could catch the tap.
    Find(records.villagers[0].baseinformatin.objectid)->GetObject().SetPosition(place + Vector3(0, 0, -0.8f));
    auto& goal = scene.Root().AddChild("Goal");
    goal.SetPosition(place);
    UIFieldMarks::Find()->LeadTo(goal);
    InputControl::GetInstance()->ScreenTapped.Raise(nullptr, Vector2(camera.WorldToScreenPoint(place)));
    Step(4);
    // The villager stands 0.8 from the place, so being within 0.5 of it tells the ring from him as
    // a goal.
    EXPECT_LT(Distance(field->Self->GetObject().Position().Flat(), place.Flat()), 0.5f);
}

// Its side is only a little higher than what he climbs.
TEST_F(WalkingTest, WhoeverTapsThePierBesideHimWalksAroundOntoIt) {
    constexpr std::uint32_t kHarbour = 2;
    InputControl::makeInstance();
    field->Movement->InitializeInteractive();
    // Removed at once and not at the end of the frame, so that the plain isn't there when the real
    // ground is loaded.
    scene.Root().FindChild("Ground")->DestroyNow();
    const auto& map = DatabaseAsset::GetInstance().GetMapInfo(kHarbour);
    Run(BlockManager::GetInstance()->Art->Reload({map.fieldPaths.begin(), map.fieldPaths.end()}, {}));
    // Replaces the two points of the fixture with those of the map, by which he can find the way
    // round.
    Run(BlockManager::GetInstance()->WayPoint->Read(map.wayPointPath.Str()));
    auto& eye = scene.Root().AddChild("Eye");
    eye.tag = "MainCamera";
    const auto& camera = eye.Add<Camera>();
    const Vector3 goal(13.4f, 0.01f, -7.8f);
    eye.SetPosition(goal + Vector3(0, 8, -1));
    eye.LookAt(goal);
    // Both starts lie about 0.9 below the goal, beside the pier.
    for (const Vector3 start : {Vector3(9, -0.89f, -7.01f), Vector3(8.96f, -0.9f, -7.17f)}) {
        field->Self->GetObject().SetPosition(start);
        Step(0.1f);
        InputControl::GetInstance()->ScreenTapped.Raise(nullptr, Vector2(camera.WorldToScreenPoint(goal)));
        Step(6);
        // Height counts here, unlike in Gone: standing under the goal at -0.9 would still be 0.9
        // away and fail.
        EXPECT_LT(Distance(field->Self->GetObject().Position(), goal), 0.5f);
    }
}

// It turns by itself, or glides on after he has turned it.
TEST_F(WalkingTest, WhoeverIsTouchedIsMeantWhereverTheCameraHasTurnedMeanwhile) {
    InputControl::makeInstance();
    field->Movement->InitializeInteractive();
    auto& eye = scene.Root().AddChild("Eye");
    eye.tag = "MainCamera";
    const auto& camera = eye.Add<Camera>();
    server.sender.A2C_block_pop_object({records.villagers[0]});
    Step(1);
    auto& villager = *Find(records.villagers[0].baseinformatin.objectid);
    const Vector3 place = field->Self->GetObject().Position() + Vector3(12, 0, 0);
    villager.GetObject().SetPosition(place);
    eye.SetPosition(place + Vector3(0, 5, -8));
    eye.LookAt(place);
    Step(0.1f);
    const auto input = InputControl::GetInstance();
    // Worked out before the camera turns, and aimed 0.8 above the villager's feet. The same point
    // of the screen serves for press, release and tap.
    const Vector2 finger(camera.WorldToScreenPoint(place + Vector3(0, 0.8f, 0)));
    input->OnScreenPressed(nullptr, true, finger);
    // Turning by 15 degrees between press and release puts something else under the finger. Who is
    // meant must therefore be settled by the press.
    eye.SetLocalAngles(eye.LocalAngles() + Vector3(0, 15, 0));
    input->OnScreenPressed(nullptr, false, finger);
    input->OnScreenTapped(nullptr, finger);
    EXPECT_TRUE(AutoMoveModel::Get().IsTarget(villager));
}

// His way has led him over the goal of the first one.
TEST_F(WalkingTest, WhoeverReachesSomebodyBetweenTwoLessonsTalksAfterThat) {
    server.receiver.C2A_block_objecttouch.Add(this, &WalkingTest::OnTouch);
    server.sender.A2C_block_pop_object({records.villagers[0]});
    Step(1);
    auto& villager = *Find(records.villagers[0].baseinformatin.objectid);
    villager.GetObject().SetPosition(field->Self->GetObject().Position() + Vector3(6, 0, 0));
    // Open before he sets out, so it is there for the whole walk.
    WindowManager::CreateAndOpen(WindowIndex::TutorialControl);
    AutoMoveModel::Get().RequestAutoMove(villager, false);
    Step(2.5f);
    // He has had time for the 6 units but must not touch the villager while the lesson's window is
    // open.
    EXPECT_EQ(touches, 0);
    WindowManager::Close(WindowIndex::TutorialControl);
    Step(1);
    // Exactly one touch: the arrival was neither lost nor reported twice.
    EXPECT_EQ(touches, 1);
}

// What he can't change either he isn't asked for without end.
TEST_F(WalkingTest, WhoeverArrivesWhereNobodyCanGoAsksToBeCarriedAwayOnce) {
    server.receiver.debugcommand.Add(this, &WalkingTest::OnCommand);
    // Acts out the end of a change of place and returns how often he asked to be carried away
    // since the last call, setting the count back to 0.
    const auto arrive = [this] {
        field->OnFinishAreaBlockChange();
        Step(1);
        return std::exchange(asked, 0);
    };
    field->Self->GetObject().SetPosition({10, 0, 5});
    Step(1);
    EXPECT_EQ(arrive(), 0);
    const auto rocks = PlaceRocksAroundHim();
    EXPECT_EQ(arrive(), 1);
    // He is still shut in, but he has asked already, and the answer hasn't helped.
    EXPECT_EQ(arrive(), 0);
    for (const auto& rock : rocks)
        rock->Destroy();
    // Destroy doesn't take effect at once, so time has to pass before he is free again.
    Step(1);
    EXPECT_EQ(arrive(), 0);
}

TEST_F(WalkingTest, WhoeverIsCarriedAwayOnHisWayReadsWhyHeIsThere) {
    server.receiver.debugcommand.Add(this, &WalkingTest::OnCommand);
    AutoMoveModel::Get().RequestAutoMove({50, 0, 0}, true);
    Step(2);
    // The rocks come when he is already on his way, so it is the walk that has to notice that it
    // gets no further.
    PlaceRocksAroundHim();
    Step(20);
    EXPECT_EQ(asked, 1);
    EXPECT_FALSE(AutoMoveModel::Get().IsAutoMoving());
    std::string last;
    // Empties the queue to reach the newest text, as others may have been put in before it.
    while (const auto text = FieldNotificationModel::Get().Pop())
        last = *text;
    EXPECT_EQ(last, TextOf("DIC_MENU_NOTIFICATION_AUTOMOVE_RESCUED"));
}

// A monster has met him on his way.
TEST_F(WalkingTest, WhoIsAskedForHisTeamWalksOnAfterwardsUnlessHeWantedToFight) {
    constexpr std::uint32_t kMosslings = 5;
    for (const bool isForFight : {false, true}) {
        // Both rounds ask for the same walk. Only the second gives it a quest to fight for, and
        // that alone decides whether he goes on.
        AutoMoveModel::Get().RequestAutoMove({50, 0, 0}, false);
        if (isForFight)
            AutoMoveModel::Get().SetAutoQuestId(kMosslings);
        Step(1);
        server.sender.A2C_battle_request_select_team(0);
        Step(0.1f);
        // Measured from after the request for the team, so that the second he has walked before
        // doesn't count.
        Begin();
        Step(2);
        EXPECT_EQ(Gone() > 2, !isForFight);
    }
}

TEST_F(WalkingTest, AWalkLeadsPastAMonsterWhereThereIsAnotherWay) {
    // Returns the largest z among the points of the walk. The straight way lies at z 0, so a
    // detour over point 4 gives about 10, and 1 and 5 separate the two.
    const auto side = [](const auto& request) {  // how far beside the straight way he comes
        request(AutoMoveModel::Get());
        float furthest = 0;
        for (const Vector3 place : AutoMoveModel::Get().PointList)
            furthest = std::max(furthest, place.z);
        return furthest;
    };
    const auto toEast = [](AutoMoveModel& walk) { walk.RequestAutoMove({58, 0, 0}, false); };
    // From 2 to 3 it is 40 straight on, and over 4 twice the root of 500, about 44.7. The detour
    // is a little longer, so it is taken only if something speaks against the straight way.
    BlockManager::GetInstance()->WayPoint->SetPoints({{1, {0, 0, 0}, {2}, false},
                                                      {2, {20, 0, 0}, {1, 3, 4}, false},
                                                      {3, {60, 0, 0}, {2, 4}, false},
                                                      {4, {40, 0, 10}, {2, 3}, false}});
    EXPECT_LT(side(toEast), 1);
    auto& monster = *Find(PlaceMonster());
    // Halfway between points 2 and 3, right on the straight way.
    monster.GetObject().SetPosition({40, 0, 0});
    EXPECT_GT(side(toEast), 5);
    // The monster is no obstacle when it is itself the goal.
    EXPECT_LT(side([&](AutoMoveModel& walk) { walk.RequestAutoMove(monster, false); }), 1);
    monster.GetObject().SetPosition({40, -6, 0});
    EXPECT_LT(side(toEast), 1) << "it is below a bridge";
}

// Other players are no monsters, though they have no code either.
TEST_F(WalkingTest, TheAutopilotLeavesOtherPlayersAlone) {
    AutopilotManager::SetInstance(Shared<AutopilotManager>::Make());
    // Puts the other player on the very spot of this one, so that no distance can be the reason
    // why he is left alone.
    records.another.displayinfo.blockobject.baseinformatin.position =
        records.self.displayinfo.blockobject.baseinformatin.position;
    server.sender.A2C_area_pop_player({records.another});
    Step(1);
    // Without this the test would also pass if the other player had never appeared.
    ASSERT_TRUE(Find(records.another.displayinfo.blockobject.baseinformatin.objectid));
    AutopilotManager::GetInstance()->ActivateAutopilot(field->Self->GetObject(), AutopilotComponent::Battle, {});
    Step(0.5f);
    EXPECT_FALSE(field->Touches->FocusedCharacter());
    EXPECT_FALSE(AutoMoveModel::Get().IsAutoMoving());
}

TEST_F(WalkingTest, TheAutopilotGoesPastWhomNoWayLeadsTo) {
    AutopilotManager::SetInstance(Shared<AutopilotManager>::Make());
    // A copy, unlike in PlaceMonster, so the record itself stays as it was.
    auto monster = records.monsters[0];
    monster.baseinformatin.position.position.x += 45;
    std::uint32_t& id = monster.baseinformatin.objectid;
    for (const bool isAbove : {true, true, true, false}) {
        // The id is a reference into the copy, so each message brings a new monster and not the
        // same one again.
        ++id;
        server.sender.A2C_block_pop_object({monster});
        Step(1);
        // Three hang 40 above the ground, where no way leads, and only the fourth stays where it
        // can be reached. The autopilot must not get stuck on the first three.
        if (isAbove)
            Find(id)->GetObject().SetPosition({0, 40, 0});  // the nearest ones
    }
    Begin();
    AutopilotManager::GetInstance()->ActivateAutopilot(field->Self->GetObject(), AutopilotComponent::Battle, {});
    Step(3);
    EXPECT_GT(Gone(), 1);
}

// Nobody sees what it does behind one, and a monster would throw him out of it.
TEST_F(WalkingTest, TheAutopilotWaitsWhileAMenuIsOpen) {
    AutopilotManager::SetInstance(Shared<AutopilotManager>::Make());
    PlaceMonster();
    AutopilotManager::GetInstance()->ActivateAutopilot(field->Self->GetObject(), AutopilotComponent::Battle, {});
    Begin();
    Step(1);
    // Proves that he does walk without a menu, so that standing still later means something.
    EXPECT_GT(Gone(), 1);
    ScreenHold menu;
    menu.Want({ScreenState::ActivedMenu});
    // Lets him come to a halt before the place is noted from which he must not move.
    Step(0.2f);
    Begin();
    // One and a half intervals, so that a search falls due while the menu is open.
    Step(AutopilotComponent::TargetSearchInterval * 1.5f);
    EXPECT_LT(Gone(), 0.1f);
    menu.End();
    // Up to one interval may pass until the next search, and the further second is for walking.
    Step(AutopilotComponent::TargetSearchInterval + 1);
    EXPECT_GT(Gone(), 1);
    // Real windows must stop the walk just as the bare hold did, and closing each must start it
    // again.
    for (const WindowIndex page : {WindowIndex::ExpandMap, WindowIndex::ShopWindow, WindowIndex::MailMainWindow}) {
        WindowManager::CreateAndOpen(page);
        Step(0.5f);
        EXPECT_FALSE(AutoMoveModel::Get().IsAutoMoving()) << static_cast<int>(page);
        WindowManager::Close(page);
        Step(AutopilotComponent::TargetSearchInterval + 0.5f);
        EXPECT_TRUE(AutoMoveModel::Get().IsAutoMoving()) << static_cast<int>(page);
    }
    WindowManager::CreateAndOpen(WindowIndex::SnsPhotoAutoMoveWindow);  // he wants to see the field, and nothing else
    Step(0.5f);
    EXPECT_TRUE(AutoMoveModel::Get().IsAutoMoving());
}

// He looks at the map, and sees himself go.
TEST_F(WalkingTest, TheWayToTheSpotThatHeHasChosenGoesOnBehindTheMap) {
    AutopilotManager::SetInstance(Shared<AutopilotManager>::Make());
    const auto autopilot = AutopilotManager::GetInstance();
    WindowManager::CreateAndOpen(WindowIndex::ExpandMap);
    Step(0.5f);
    AutoMoveModel::Get().RequestAutoMove({50, 0, 0}, true);
    // Given the same spot as the walk. The map is already open, yet here it must not hold him up.
    autopilot->ActivateAutopilot(field->Self->GetObject(), AutopilotComponent::Material, Vector3(50, 0, 0));
    Begin();
    Step(2);
    EXPECT_GT(Gone(), 5);
    WindowManager::Close(WindowIndex::ExpandMap);
    Step(1);
    // Walking towards the spot isn't waiting, so there is no reason to give.
    EXPECT_EQ(autopilot->Autopilot->WhyWaiting(), "") << "he isn't there yet";
    Step(20);
    // Still measured from before the map was closed: more than 40 of the 50 units lie behind him.
    // Having arrived, the autopilot has something to say again.
    EXPECT_GT(Gone(), 40);
    EXPECT_NE(autopilot->Autopilot->WhyWaiting(), "");
}

TEST_F(WalkingTest, TheAutopilotComesWhenAFullBattleIsOver) {
    AutopilotManager::SetInstance(Shared<AutopilotManager>::Make());
    const std::uint32_t monster = PlaceMonster();
    server.sender.A2C_notify_battle_start(monster, {}, 0, 0);
    AutopilotManager::GetInstance()->ActivateAutopilot(field->Self->GetObject(), AutopilotComponent::Battle, {});
    Begin();
    Step(1);
    // The only monster is taken by a battle, so there is nobody to go to.
    EXPECT_LT(Gone(), 0.1f);
    server.sender.A2C_notify_battle_end(monster, {}, 0, 0);
    // The end of the battle is noticed at the next search, at most one interval later, and a
    // second remains for walking.
    Step(AutopilotComponent::TargetSearchInterval + 1);
    EXPECT_GT(Gone(), 1);
}

TEST_F(WalkingTest, WhoHasGoneIsNobodysGoalAnyMore) {
    const std::uint32_t monster = PlaceMonster();
    AutoMoveModel::Get().RequestAutoMove(*Find(monster), false);
    // AutoMoveModel has made the monster the focused character, which OnGoal has recorded.
    EXPECT_TRUE(hasGoal);
    server.sender.A2C_block_remove_object(monster);
    Step(0.1f);
    EXPECT_FALSE(hasGoal);
}

// A tap on somebody whom no way leads to.
TEST_F(WalkingTest, WhoCanNotComeToSomebodyElseWalksOnToHisGoal) {
    AutoMoveModel& walk = AutoMoveModel::Get();
    walk.RequestAutoMove({50, 0, 0}, true);
    ASSERT_TRUE(walk.IsAutoMoving());
    auto& far = *Find(PlaceMonster());
    far.GetObject().SetPosition({4000, 0, 0});
    walk.RequestAutoMove(far, false);
    // Set after the second request, so the distance below can come only from the first walk going
    // on.
    Begin();
    Step(20);
    EXPECT_GT(Gone(), 20);
    EXPECT_FALSE(walk.IsAutoMoving());
    std::string last;
    while (const auto text = FieldNotificationModel::Get().Pop())
        last = *text;
    // The last text has to speak of the arrival, whatever the failed request may have put in
    // before it.
    EXPECT_EQ(last, TextOf("DIC_MENU_NOTIFICATION_AUTOMOVE_ATTAINMENT"));
}

TEST_F(WalkingTest, AGoalThatHasGoneOutOfReachIsLookedForNowAndThen) {
    AutoMoveModel& walk = AutoMoveModel::Get();
    auto& monster = *Find(PlaceMonster());
    walk.RequestAutoMove(monster, false);
    ASSERT_TRUE(walk.IsAutoMoving());
    monster.GetObject().SetPosition({4000, 0, 0});
    std::uint32_t searches = 0;
    // Goes on until the walk gives up by itself.
    while (walk.IsAutoMoving()) {
        Step(0.1f);
        // Keeps the highest count, whatever the counter shows once the walk is over.
        searches = std::max(searches, walk.ResearchedCount);
    }
    EXPECT_GE(searches, 1u);
    // The walk is looked at every 0.1 seconds, and so few searches show that it doesn't search
    // each time.
    EXPECT_LE(searches, 4u);
}

// It would lead him away from the water, and others would see him go.
TEST_F(WalkingTest, WhoBeginsToFishLeavesTheAutopilot) {
    AutopilotManager::SetInstance(Shared<AutopilotManager>::Make());
    PlaceMonster();
    const auto autopilot = AutopilotManager::GetInstance();
    autopilot->ActivateAutopilot(field->Self->GetObject(), AutopilotComponent::Battle, {});
    // He has to be on his way first, or the checks after the window opens would prove nothing.
    ASSERT_TRUE(AutoMoveModel::Get().IsAutoMoving());
    WindowManager::CreateAndOpen(WindowIndex::FishingWindow);
    Step(0.5f);
    EXPECT_FALSE(AutoMoveModel::Get().IsAutoMoving());
    // Unlike a menu, which only makes it wait, fishing switches the autopilot off.
    EXPECT_FALSE(autopilot->IsAutopilotActive());
}

TEST_F(WalkingTest, TheAutopilotSaysWhyItWaitsForAsLongAsItDoes) {
    AutopilotManager::SetInstance(Shared<AutopilotManager>::Make());
    const auto autopilot = AutopilotManager::GetInstance();
    const auto reason = [&] { return autopilot->Autopilot->WhyWaiting(); };
    autopilot->ActivateAutopilot(field->Self->GetObject(), AutopilotComponent::Material, {});
    // Taken right after the activation, without a step, so the reason must be known at once.
    const std::string noMaterial = reason();
    EXPECT_FALSE(noMaterial.empty());
    // Two and a half intervals cover several searches, and the text must be the same after them.
    Step(AutopilotComponent::TargetSearchInterval * 2.5f);
    EXPECT_EQ(reason(), noMaterial);
    autopilot->ActivateAutopilot(field->Self->GetObject(), AutopilotComponent::Battle, {});
    // The reason belongs to the present purpose, and that of the former one must not linger.
    EXPECT_NE(reason(), noMaterial);
    const std::string noMonster = reason();
    auto& monster = Find(PlaceMonster())->GetObject();
    monster.SetPosition({0, 40, 0});
    Step(AutopilotComponent::TargetSearchInterval * 2.5f);
    // A monster that can't be reached counts as none at all, while one that is merely too far off
    // has a reason of its own.
    EXPECT_EQ(reason(), noMonster) << "no way leads to it";
    monster.SetPosition({500, 0, 0});
    Step(AutopilotComponent::TargetSearchInterval * 2.5f);
    EXPECT_NE(reason(), noMonster) << "it is out of its range";
    autopilot->DeactivateAutopilot();
    EXPECT_EQ(reason(), "");
}
