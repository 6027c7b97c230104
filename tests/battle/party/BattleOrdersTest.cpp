/*
 * Checks how the player's choices and touches become orders, and when they must not. The fixture
 * records the two messages the client sends, moves in told and skill uses in skills, so a test can
 * compare them with the state of BattleOrders and of the skill being prepared. Some tests call
 * those objects directly. Others go through InputControl, which has to be made first, and the
 * battle must be told to listen with InitializeInteractive() after Begin().
 */
#include "BattleGame.h"
#include "battle/party/BattleOrders.h"
#include "battle/party/PreparationSkill.h"
#include "core/GameTime.h"
#include "core/input/InputControl.h"
#include "direction/cameras/BattleCameraControl.h"
#include "direction/cameras/CameraComponent.h"
#include "direction/cameras/CameraRootComponent.h"
#include "engine/Camera.h"
#include "protocol/battle_barrier_notify_struct.h"
#include "protocol/battle_character_recovery_struct.h"
#include "ui/features/battle/UIActionSkillButton.h"
#include "ui/features/battle/UIActionTargetButton.h"
#include "ui/features/battle/UIBattleMarks.h"
#include "world/states/BarrierController.h"

using namespace Norwend::Network::mission_protocol;
using Norwend::GameTime;
using Norwend::Zoz::InputControl;
constexpr auto kHero = BattleRecords::kHero, kMonster = BattleRecords::kMonster;

class BattleOrdersTest : public BattleGame {
public:
    void OnMove(const std::vector<battle_move_speed_struct>& moves) {
        told.insert(told.end(), moves.begin(), moves.end());
    }
    // Keeps just who used a skill and whether its target was found automatically, which is what a
    // plain tap on the button gives.
    void OnSkill(std::uint32_t user, std::uint64_t, std::uint32_t, const vector3_struct&, bool isAutomatic) {
        skills.push_back({user, isAutomatic});
    }

protected:
    BattleOrdersTest() {
        server.receiver.C2A_battle_move_speed.Add(this, &BattleOrdersTest::OnMove);
        server.receiver.C2A_battle_request_use_skill.Add(this, &BattleOrdersTest::OnSkill);
    }
    // Needs the hero to be in the battle already, so it is called after Begin().
    SceneObject& ButtonOf(std::uint32_t hero) {
        auto& button = Build<UIActionSkillButton>(ui, "Skill");
        button.SetSkill(*Find(hero), 10);
        return button.GetObject();
    }
    // Bound while the fixture is built. That works because the base constructor has already
    // created and initialised the manager.
    BattleOrders& orders = *battle->Orders;
    std::vector<battle_move_speed_struct> told;
    std::vector<std::pair<std::uint32_t, bool>> skills;
};

// Of three heroes one falls, so choosing all must give two. Once the choice is reset, nobody is
// left to take a target.
TEST_F(BattleOrdersTest, TheFallenTakeNone) {
    Begin(3, 1);
    server.sender.A2C_battle_deadobject({kHero + 1});
    Step(0.5f);
    orders.RequestSelectAllCharacter();
    EXPECT_EQ(orders.SelectedCharacters().size(), 2u);
    EXPECT_EQ(orders.StateOf(*Find(kHero + 1)), BattleOrders::TargetState::Death);
    orders.ResetTarget(true);
    EXPECT_FALSE(orders.CanTargeting());
}

TEST_F(BattleOrdersTest, WhoFallsWhileHeIsChosenStandsUpWithoutAnOrder) {
    Begin(2, 1);
    orders.RequestSelectAllCharacter();
    server.sender.A2C_battle_deadobject({kHero});
    // The other hero may not take orders for now, and the first has fallen, so nobody chosen can
    // be given a target.
    server.sender.A2C_battle_update_playerorder({{.battleobjectid = kHero + 1, .can_set_target = false}});
    Step(0.5f);
    EXPECT_FALSE(orders.CanTargeting());
    // The fallen hero rises with 500 hit points and the other may take orders again, yet neither
    // may still be chosen: the player has to choose anew.
    server.sender.A2C_battle_player_recover(BattleRecords::kPlayer, {{kHero, 500}});
    server.sender.A2C_battle_update_playerorder({{.battleobjectid = kHero + 1, .can_set_target = true}});
    Step(1);
    EXPECT_FALSE(Find(kHero)->IsDead());
    EXPECT_FALSE(orders.CanTargeting());
}

// Their names would hide whom they fight.
TEST_F(BattleOrdersTest, WhoeverIsChosenWithAllOthersIsntNamed) {
    Begin(2, 1);
    scene.Root().AddChild("Eye").Add<Camera>().GetObject().SetPosition({0, 1, -10});
    UIBattleMarks::Create(ui);
    for (const std::uint32_t hero : {kHero, kHero + 1})
        UIBattleMarks::GetInstance()->Follow(*Find(hero));
    // Counts the gauges whose name is really visible, its parents included, after 0.3 s for the
    // marks to follow the choice. One chosen hero shows one name, both show none.
    const auto named = [&] {
        Step(0.3f);
        return std::ranges::count_if(ui.FindAllBelow<UIBattleCharacterHP>(), [](const auto* gauge) {
            return gauge->GetObject().FindDescendant("m_name")->IsActiveInHierarchy();
        });
    };
    orders.Select(*Find(kHero));
    EXPECT_EQ(named(), 1);
    orders.RequestSelectAllCharacter();
    EXPECT_EQ(named(), 0);
}

TEST_F(BattleOrdersTest, WhoIsSentSomewhereStopsWhenHeIsCalledBack) {
    Begin(1, 1);
    auto& hero = *Find(kHero);
    hero.IsActiveTarget = true;
    orders.SendObjectMoveRequest(hero, {3, 0, 4}, Find(kMonster));
    ASSERT_EQ(told.size(), 1u);
    EXPECT_EQ(told[0].objectid, kHero);
    EXPECT_EQ(told[0].subtagetobjectid, kMonster);
    // Guards back() on the next line, which needs at least one position. The last position of the
    // path is the goal.
    ASSERT_FALSE(told[0].positions.empty());
    EXPECT_NEAR(told[0].positions.back().x, 3, 0.01f);

    // Calling him back is sent as a move as well: its path ends where he stands and it names no
    // target, so the server sees him stop.
    orders.Cancel(hero);
    ASSERT_EQ(told.size(), 2u);
    EXPECT_EQ(told[1].subtagetobjectid, 0u);
    EXPECT_NEAR(told[1].positions.back().x, hero.GetObject().Position().x, 0.01f);
    orders.Cancel(hero);  // he stands already
    EXPECT_EQ(told.size(), 2u);
}

TEST_F(BattleOrdersTest, ASkillFindsItsTargetOrIsTakenBack) {
    Begin(2, 1);
    auto& hero = *Find(kHero);
    auto* skill = hero.GetSkill(10);
    ASSERT_TRUE(skill);
    auto &button = ButtonOf(kHero), &other = ButtonOf(kHero + 1);
    auto& aim = *battle->Preparation;

    aim.OnSkillButtonPressedDown(hero, *skill);
    EXPECT_EQ(aim.Owner(), &hero);
    // Press and release on the hero's own button, without a drag, is a tap. The skill is used at
    // once and finds its own target.
    aim.OnScreenPressedUp(&button, {});
    EXPECT_EQ(skills, (decltype(skills){{kHero, true}}));

    aim.OnSkillButtonPressedDown(hero, *skill);
    // Dragging away and then back onto the same button takes the skill back. Releasing there sends
    // nothing, so the count stays at one.
    aim.OnScreenDragged(nullptr, true, {});
    aim.OnScreenDragged(&button, false, {});
    aim.OnScreenPressedUp(&button, {});
    EXPECT_EQ(skills.size(), 1u);

    aim.OnSkillButtonPressedDown(hero, *skill);
    aim.OnScreenDragged(nullptr, true, {});
    aim.OnScreenPressedUp(&other, {});  // that one takes nothing back
    EXPECT_FALSE(aim.Owner());
    EXPECT_EQ(skills.size(), 2u);

    aim.OnSkillButtonPressedDown(hero, *skill);
    // Fighters return to a pool, so an owner kept after he has left could later be somebody else.
    // The preparation has to let go of him.
    battle->RequestDestoryCharacter(kHero);  // he leaves meanwhile
    Step();
    EXPECT_FALSE(aim.Owner());
}

// Whatever keeps its end from the battle, the next touch is a new one.
TEST_F(BattleOrdersTest, ADragEndsOutsideTheScreenAndWithTheFight) {
    Begin(1, 1);
    InputControl::makeInstance();
    const auto input = InputControl::GetInstance();
    battle->InitializeInteractive();
    auto& button = ButtonOf(kHero);
    // Leaves the finger down on purpose. Each block below ends this drag in a different way.
    const auto drag = [&] {
        input->OnScreenPressed(&button, true, {100, 100});
        EXPECT_TRUE(battle->Preparation->Owner());
        input->OnScreenDragged(&button, nullptr, {}, {300, 300}, false);
    };
    // Shows that nothing of the drag is left: a new press and release must again be a tap with an
    // automatic target. Clearing the list first leaves just this tap to compare.
    const auto expectATap = [&] {
        skills.clear();
        input->OnScreenPressed(&button, true, {100, 100});
        input->OnScreenPressed(&button, false, {100, 100});
        EXPECT_EQ(skills, (decltype(skills){{kHero, true}}));
    };
    drag();
    // A finger that leaves at x = -20 is beyond the left edge, so the release comes without any
    // object below it.
    Interface::touchPosition = {-20, 300};
    input->OnScreenPressed(nullptr, false, Interface::touchPosition);
    input->OnScreenDragEnd(&button, nullptr, Interface::touchPosition);
    EXPECT_FALSE(battle->Preparation->Owner());
    expectATap();

    drag();
    GameTime::battleTimeScale = {1, 2};
    battle->OnRecvResult();
    // The finger is lifted while the result is shown, so the battle doesn't treat it as the end of
    // a drag. When the fight then goes on, the aim must be gone and the speed must read 2.
    battle->IsBattleResult = true;
    input->OnScreenPressed(nullptr, false, {300, 300});
    battle->IsBattleResult = false;  // the player has paid for it
    EXPECT_EQ(GameTime::battleTimeScale.scale, 2);
    // The scale is static, so it is put back for whatever runs next.
    GameTime::battleTimeScale = {};
    expectATap();

    drag();
    // An event scene that takes control ends the aim by itself, without waiting for the finger.
    battle->OnUnableInteractiveFromEventSceneCommand(true);
    EXPECT_FALSE(battle->Preparation->Owner());
    battle->OnUnableInteractiveFromEventSceneCommand(false);
    expectATap();
}

// One thumb drags the view, the other one uses a skill.
TEST_F(BattleOrdersTest, ATapStaysOneWhileAnotherFingerDrags) {
    Begin(1, 1);
    InputControl::makeInstance();
    const auto input = InputControl::GetInstance();
    battle->InitializeInteractive();
    auto& button = ButtonOf(kHero);
    // The handlers read the finger from the shared pointer, so it is set before each call. The
    // calls below switch between finger 1 on the view and finger 2 on the button.
    const auto press = [&](int finger, SceneObject* on, bool isDown) {
        Interface::pointer.finger = finger;
        input->OnScreenPressed(on, isDown, {100, 100});
    };
    const auto drag = [&](Vector2 place) {
        Interface::pointer.finger = 1;
        input->OnScreenDragged(nullptr, nullptr, {}, place, false);
    };
    press(1, nullptr, true);
    drag({300, 300});
    press(2, &button, true);
    // Finger 1 moves while finger 2 is down. If drags weren't told apart by finger, this would
    // turn the tap of finger 2 into an aimed skill.
    drag({320, 300});
    press(2, &button, false);
    drag({340, 300});
    press(1, nullptr, false);
    // Shared by all tests, so it must not keep the last finger.
    Interface::pointer = {};
    EXPECT_EQ(skills, (decltype(skills){{kHero, true}}));
    EXPECT_FALSE(battle->Preparation->Owner());
}

TEST_F(BattleOrdersTest, TheNextOneOfAKindIsntLookedAtForTheLast) {
    auto& rig = Build<CameraRootComponent>(scene.Root(), "CameraRoot");
    auto& camera = *rig.NormalCameraRoot;
    camera.SetCameraControl(std::make_shared<BattleCameraControl>(camera.GetObject()));
    Begin(1, 1);
    auto* monster = Find(kMonster);
    server.sender.A2C_battle_update_barrier({{kMonster, {true, 1, 50, 80}}});
    orders.FocusCharacter(monster);
    EXPECT_TRUE(camera.GetCameraControl<BattleCameraControl>()->AutoTrackingTarget);
    // With the monster gone, both the focus and the camera's tracking have to end, or they would
    // pass to the next one that uses the same object.
    battle->RequestDestoryCharacter(kMonster);
    EXPECT_FALSE(orders.FocusedCharacter());
    EXPECT_FALSE(camera.GetCameraControl<BattleCameraControl>()->AutoTrackingTarget);

    auto record = BattleRecords(0, 1).battle.objects.monsters[0];
    record.baseinformation.battleobjectid = 300;
    server.sender.A2C_battle_pop_monster({record});
    Step(1);
    // The same address shows that the object was reused, which gives the check of its barriers a
    // meaning: the barrier of its former self must be gone.
    ASSERT_EQ(Find(300), monster);  // out of the pool
    EXPECT_TRUE(monster->BarrierCtrl->GetBarrierList().empty());
}

TEST_F(BattleOrdersTest, AFingerThatSlipsOnAButtonOnlyTapsIt) {
    auto& camera = *Build<CameraRootComponent>(scene.Root(), "CameraRoot").NormalCameraRoot;
    camera.SetCameraControl(std::make_shared<BattleCameraControl>(camera.GetObject()));
    Begin(1, 1);
    // Fixes the view by hand: 10 units up and looking almost straight down, so that a release
    // beside the button points at the ground.
    camera.Stop = true;
    camera.GetObject().SetPosition({0, 10, 0});
    camera.GetObject().SetAngles({80, 0, 0});
    InputControl::makeInstance();
    const auto input = InputControl::GetInstance();
    battle->InitializeInteractive();
    auto& button = Build<UIActionTargetButton>(ui, "Target");
    button.SetOwner(*Find(kHero));
    // Both drags cover the same 30 pixels. The object below the finger at the end decides: on the
    // button it is a tap that chooses the hero, elsewhere it sends him off.
    const auto drag = [&](SceneObject* to) {
        input->OnScreenPressed(&button.GetObject(), true, {900, 500});
        input->OnScreenDragged(&button.GetObject(), to, {}, {930, 500}, false);
        input->OnScreenPressed(&button.GetObject(), false, {930, 500});
    };
    drag(&button.GetObject());
    EXPECT_TRUE(told.empty());
    EXPECT_TRUE(orders.CanTargeting());
    drag(nullptr);
    EXPECT_EQ(told.size(), 1u);
}

TEST_F(BattleOrdersTest, ASkillThatALessonBlocksIsntUsed) {
    Begin(1, 1);
    InputControl::makeInstance();
    const auto input = InputControl::GetInstance();
    battle->InitializeInteractive();
    auto& button = ButtonOf(kHero);
    // Blocked comes first because the list isn't cleared: 0 uses, then 1. The second round also
    // shows that the button itself works, so the block alone held the first tap back.
    for (const bool isBlocked : {true, false}) {
        button.Get<UIActionSkillButton>().IsBlocked = isBlocked;
        input->OnScreenPressed(&button, true, {100, 100});
        input->OnScreenPressed(&button, false, {100, 100});
        EXPECT_EQ(skills.size(), isBlocked ? 0u : 1u);
    }
}
