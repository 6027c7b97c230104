/*
 * Plays the battle server against a client's battle and checks what becomes of the fighters: how
 * they come, fall, return and are reused, and how the player's fingers drive, turn and fire. A
 * test may change field before Begin() sets the battle up from it. Afterwards server.sender
 * delivers messages, Step() lets game time pass, and Find() and PlaceOf() read the outcome. A
 * fighter popped during the battle needs some time before Find() knows him, so a Step() comes
 * between. The hand tests raise the events of the InputControl singleton in place of real touches.
 */
#include <cmath>

#include "art/Wagons.h"
#include "battle/norwend/NorwendBattleInput.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacters.h"
#include "battle/norwend/characters/WagonBody.h"
#include "characters/actions/ActionIds.h"
#include "characters/parts/CharaMaterialControl.h"
#include "core/input/InputControl.h"
#include "engine/Camera.h"
#include "engine/Interface.h"
#include "engine/Widget.h"
#include "protocol/enum_norwendbattle_object_status_type.h"
#include "protocol/enum_norwendbattle_object_update_type.h"
#include "protocol/norwendbattle_object_destruction_struct.h"
#include "protocol/norwendbattle_object_position_sturct.h"
#include "protocol/norwendbattle_update_object_condition_struct.h"
#include "protocol/norwendbattle_update_objectflag_struct.h"
#include "tests/battle/norwend/NorwendBattleGame.h"

using namespace Norwend::Network::mission_protocol;
using Norwend::Zoz::InputControl;

// Who comes into the battle between Norwends, goes and returns, and what the player's hand does to his own.
class NorwendFightersTest : public NorwendBattleGame {
protected:
    static constexpr std::uint32_t kFox = 10, kBoss = 20, kBossAttribute = 2;  // of the sample world

    // Empties the list first, so that the message names this one monster and no earlier one again.
    // The entry stays in field.npcs, where tests change it and send it once more.
    void Pop(std::uint32_t object, std::uint32_t aiCode) {
        field.npcs.clear();
        AddMonster(object, aiCode, {5, 1, 10, 0});
        server.sender.T2C_norwendbattle_pop_norwendobject({}, field.npcs);
    }
    // The second id is the one that falls. The player is named first here, so tests that destroy
    // him send their own message.
    void Kill(std::uint32_t object) { server.sender.T2C_norwendbattle_object_destruction({{kSelf, object, 0}}); }
};

TEST_F(NorwendFightersTest, ABodyServesAgain) {
    Begin();
    Pop(kMonster, kFox);
    Step(0.3f);
    ASSERT_TRUE(Find(kMonster));
    const auto* body = Find(kMonster)->BattleData.Get();
    Pop(kMonster, kFox);  // told twice
    Step(0.3f);
    EXPECT_EQ(battle->FieldAICharacters.size(), 1u);
    Kill(kMonster);
    Step(5);
    EXPECT_FALSE(Find(kMonster));
    Pop(kMonster + 1, kFox);
    Step(0.3f);
    ASSERT_TRUE(Find(kMonster + 1));
    const auto& next = *Find(kMonster + 1);
    // The same address shows that the fallen monster's body was taken over, with a new id and 300
    // points again. The pool is empty afterwards because its one body is in use.
    EXPECT_EQ(next.BattleData.Get(), body);
    EXPECT_EQ(next.BattleData->ObjectID, kMonster + 1);
    EXPECT_FALSE(next.IsDead());
    EXPECT_TRUE(next.BattleData->GetObject().IsActive());
    EXPECT_EQ(next.BattleData->NowHp(), 300);
    EXPECT_TRUE(battle->FieldAINorwendCharactersPool.empty());
}

TEST_F(NorwendFightersTest, WhatIsToldTooEarlyIsDoneOnce) {
    Begin();
    // Neither monster exists yet, so both messages have to wait for their object: the first then
    // falls on arrival, the second starts with 120 of its 300 points.
    Kill(kMonster);
    norwendbattle_baseinformation_struct info;
    info.objectid = kMonster + 1;
    info.hp = 120;
    info.maxhp = 300;
    server.sender.T2C_norwendbattle_update_object({info});
    Pop(kMonster, kFox);
    Pop(kMonster + 1, kFox);
    Step(1);
    ASSERT_TRUE(Find(kMonster) && Find(kMonster + 1));
    EXPECT_TRUE(Find(kMonster)->IsDead());
    EXPECT_EQ(Find(kMonster + 1)->BattleData->NowHp(), 120);
    // What was kept must be used up by the first arrival. The same id comes again here, and 120
    // instead of 300 would mean that the old message was applied twice.
    Kill(kMonster + 1);
    Step(5);
    Pop(kMonster + 1, kFox);
    Step(0.3f);
    EXPECT_EQ(Find(kMonster + 1)->BattleData->NowHp(), 300);
}

TEST_F(NorwendFightersTest, WhoeverReturnsWhileThePlayerStillLoadsIsThere) {
    Begin(false, [this] {
        // These messages arrive during loading, and the last word about a fighter has to win: the
        // enemy falls and is then told alive, the friend falls, leaves and joins anew, the other
        // enemy just falls.
        Kill(kEnemy);
        auto info = field.norwends[2].baseinformation;
        info.status = enum_norwendbattle_object_status_type::alive;
        server.sender.T2C_norwendbattle_update_object({info});
        Kill(kFriend);
        server.sender.T2C_norwendbattle_leave_battleplayer(8, {kFriend});
        server.sender.T2C_norwendbattle_join_battleplayer(field.players[1], {field.norwends[1]});
        Kill(kOtherEnemy);
    });
    Step(5);
    EXPECT_FALSE(Find(kEnemy)->IsDead());
    EXPECT_FALSE(Find(kFriend)->IsDead());
    EXPECT_TRUE(Find(kOtherEnemy)->IsDead());
}

TEST_F(NorwendFightersTest, WhoeverDrivesOnWhileThePlayerStillLoadsArrivesWhereHeStopped) {
    using Type = enum_norwendbattle_object_update_type;
    Begin(false, [this] {
        // Two updates, at 2 and at 3 along x, both with a speed of 4, the second one a stop. If
        // the stop were lost, that speed could carry him on past 3 in the second that follows.
        for (const auto& [x, type] : {std::pair(2.0f, std::uint32_t{Type::move}), {3.0f, Type::movestop}})
            server.sender.T2C_norwendbattle_update_position(
                {{.objectid = kEnemy, .position = {x, 1, 20, 90}, .vec = {4, 0, 0, 0}, .type = type}});
    });
    Step(1);
    EXPECT_NEAR(PlaceOf(kEnemy).x, 3, 0.1f);
}

TEST_F(NorwendFightersTest, WhoHasFallenBeforeThePlayerJoinedStaysDown) {
    AddMonster(kMonster, kFox, {5, 1, 10, 0});
    auto& info = field.npcs[0].baseinformation;
    info.status = enum_norwendbattle_object_status_type::destruction;
    info.hp = 0;
    Begin();
    ASSERT_TRUE(Find(kMonster));
    EXPECT_TRUE(Find(kMonster)->IsDead());
    Step(5);
    EXPECT_FALSE(Find(kMonster));
}

TEST_F(NorwendFightersTest, WhoCantBeHurtYetMovesOn) {
    Begin();
    auto info = field.norwends[0].baseinformation;
    const auto tell = [&](std::uint32_t status) {
        info.status = status;
        server.sender.T2C_norwendbattle_update_object({info});
    };
    using Status = enum_norwendbattle_object_status_type;
    tell(Status::invincible);
    Step(0.2f);
    // Moved by hand, while info still holds the place he started from. A client that took the
    // repeated status for a new arrival would put him back there.
    Find(kSelf)->BattleData->GetObject().SetPosition({-30, 0, -30});
    tell(Status::invincible);  // something else about it has changed
    Step(0.2f);
    EXPECT_NEAR(PlaceOf(kSelf).x, -30, 0.5f);
    tell(Status::standby);
    EXPECT_FALSE(Find(kSelf)->BattleData->GetObject().IsActive());
    tell(Status::invincible);
    EXPECT_TRUE(Find(kSelf)->BattleData->GetObject().IsActive());
}

TEST_F(NorwendFightersTest, OnlyThoseWhoMakeSenseCome) {
    Begin();
    Pop(kMonster, 777);  // unknown: he looks like the first one
    Pop(0, kFox);
    field.npcs[0].baseinformation.objectid = kMonster + 2;
    field.npcs[0].baseinformation.position = {NAN, INFINITY, 0, NAN};
    server.sender.T2C_norwendbattle_pop_norwendobject({}, field.npcs);
    auto norwend = field.norwends[1];
    norwend.baseinformation.objectid = 150;
    norwend.baseinformation.owner_accountid = 99;  // nobody has heard of him
    server.sender.T2C_norwendbattle_pop_norwendobject({norwend}, {});
    Step(0.5f);
    // The one with the unknown code and the one with the broken position came, the latter at a
    // finite place. Id 0 was refused, and so was the norwend whose owner is not among the players,
    // which leaves the four of the sample world.
    EXPECT_EQ(battle->FieldAICharacters.size(), 2u);
    EXPECT_TRUE(std::isfinite(PlaceOf(kMonster + 2).y));
    EXPECT_EQ(battle->FieldNorwendCharacters.size(), 4u);
}

TEST_F(NorwendFightersTest, AnotherClientTakesTheWheel) {
    AddMonster(kMonster, kFox, {5, 1, 10, 0});
    Begin();
    EXPECT_TRUE(Find(kMonster)->IsLocalCharacter);
    server.sender.T2C_norwendbattle_update_ai({{.objectid = kMonster, .ai_controller = 9}});
    EXPECT_FALSE(Find(kMonster)->IsLocalCharacter);
    server.sender.T2C_norwendbattle_update_ai({{.objectid = kMonster, .ai_controller = kAccount}});
    EXPECT_TRUE(Find(kMonster)->IsLocalCharacter);
    Pop(kMonster + 1, kFox);
    server.sender.T2C_norwendbattle_update_ai({{.objectid = kMonster + 1, .ai_controller = 9}});  // before he is there
    Step(0.3f);
    EXPECT_FALSE(Find(kMonster + 1)->IsLocalCharacter);
}

TEST_F(NorwendFightersTest, ABossComesBackAsItWas) {
    AddMonster(kMonster, kBoss, {5, 1, 10, 0}, kAccount, kBossAttribute);
    Begin();
    // Refers to the body, not to the monster, so it can still be read once the first boss is gone.
    // The second one takes over that body, and the last checks see whether the frenzy was cleared
    // from it.
    const auto& data = *Find(kMonster)->BattleData;
    const float size = data.ModelScale;
    server.sender.T2C_norwendbattle_update_objectflag({{kMonster, {2}}});
    Step(0.2f);
    EXPECT_EQ(Find(kMonster)->CombatState, NorwendBattleFieldCharacterBase::AICombatState::Frenzy);
    EXPECT_EQ(data.IdleMotionId, MOTION_ID::NWB_BOSS_IDLE_3);
    Step(4);
    Kill(kMonster);
    Step(12);
    ASSERT_FALSE(Find(kMonster));
    field.npcs[0].baseinformation.objectid = kMonster + 1;
    server.sender.T2C_norwendbattle_pop_norwendobject({}, field.npcs);
    Step(0.3f);
    ASSERT_TRUE(Find(kMonster + 1));
    EXPECT_EQ(data.IdleMotionId, MOTION_ID::B_IDLE);
    EXPECT_EQ(data.ModelScale, size);
    EXPECT_EQ(Find(kMonster + 1)->CombatState, NorwendBattleFieldCharacterBase::AICombatState::Normal);
}

TEST_F(NorwendFightersTest, ThePlayerLooksThroughHisOwnWagonAtWhomItHides) {
    auto& eye = scene.Root().AddChild("Eye");
    eye.Add<Camera>();
    eye.SetPosition({0, 6.5f, -29});
    AddMonster(kMonster, kFox, {12, 1, -8, 180});
    Begin();
    const auto opacity = [this] {
        const auto all = Find(kSelf)->BattleData->GetObject().FindAllBelow<CharaMaterialControl>(true);
        // With a single part the comparison below would prove nothing. The parts have to fade
        // together, so that one value can speak for the whole wagon.
        EXPECT_GT(all.size(), 1u);
        for (const auto* part : all)
            EXPECT_EQ(part->opacity, all[0]->opacity);
        return all[0]->opacity;
    };
    Step(1);
    EXPECT_EQ(opacity(), 1);
    Find(kMonster)->BattleData->GetObject().SetPosition({0, 1, -8});
    Step(1);
    EXPECT_LT(opacity(), 0.5f);
    Kill(kMonster);
    Step(2);
    EXPECT_EQ(opacity(), 1);
}

// ---- The player's hand

class NorwendHandTest : public NorwendFightersTest {
protected:
    // Google Test builds a fixture anew for each test, so each hand test has its own InputControl
    // and starts with the battle already running. The pad is 200 wide and high, so a touch on it
    // lies up to 100 from its middle either way.
    NorwendHandTest() {
        InputControl::makeInstance();
        auto& root = ui.AddChild("Display");
        pad = root.AddChild("Pad").Add<Widget>();
        pad->SetSize(200, 200);
        fire = root.AddChild("Fire");
        Begin();
        battle->Input->AtachUIInputUI({.movePadTransform = pad->GetObject().AddChild("Knob"),
                                       .movePadRootWidget = pad,
                                       .fireButtonObj = fire,
                                       .isSkillButton = {},
                                       .onPressingFire = {this, &NorwendHandTest::OnFire}});
    }
    ~NorwendHandTest() override { InputControl::deleteInstance(); }
    void OnFire(bool fires) { isFiring = fires; }
    // The event carries no finger number, so it has to be in Interface::pointer before Raise() is
    // called.
    void Touch(int finger, Ref<SceneObject> on, bool isDown, Vector2 place) {
        Interface::pointer.finger = finger;
        InputControl::GetInstance()->ScreenPressed.Raise(on.Get(), isDown, place);
    }
    void Drag(int finger, Vector2 way, Vector2 place) {
        Interface::pointer.finger = finger;
        InputControl::GetInstance()->ScreenDragged.Raise(nullptr, nullptr, way, place);
    }
    // Turns a point of the pad back into a screen point. The screen's origin and the pixel next to
    // it, seen from the pad, give offset and scale: with corner.x -400 and pixel.x 2, an x of 20
    // lies at (20 + 400) / 2 = 210.
    Vector2 OnPad(float x, float y) {  // from its middle, in virtual pixels
        const Vector3 corner = Interface::FromScreen(pad->GetObject(), {});
        const Vector3 pixel = Interface::FromScreen(pad->GetObject(), {1, 1}) - corner;
        return {(x - corner.x) / pixel.x, (y - corner.y) / pixel.y};
    }
    // Holds the finger for a second, then lets go and waits another one, so that he can come to
    // rest before the next call. The result covers both seconds.
    Vector3 DrivenBy(float x, float y) {  // where to, in a second
        const Vector3 before = PlaceOf(kSelf);
        Touch(1, &pad->GetObject(), true, OnPad(x, y));
        Step(1);
        Touch(1, &pad->GetObject(), false, OnPad(x, y));
        Step(1);
        return PlaceOf(kSelf) - before;
    }
    Ref<Widget> pad;
    Ref<SceneObject> fire;
    bool isFiring = false;
};

TEST_F(NorwendHandTest, ThePadDrives) {
    EXPECT_LT(DrivenBy(20, 20).Length(), 0.1f);
    // The slight slant of 5 to 80 must not show: taken literally, 4 units ahead would bring 0.25
    // aside, more than the tolerance.
    const Vector3 ahead = DrivenBy(5, 80);
    EXPECT_GT(ahead.z, 1);
    EXPECT_NEAR(ahead.x, 0, 0.1f);
    const Vector3 aside = DrivenBy(-70, -70);
    EXPECT_LT(aside.x, -0.5f);
    EXPECT_LT(aside.z, -0.5f);
}

TEST_F(NorwendHandTest, AFingerThatLeavesTheScreenLetsGo) {
    Touch(2, fire, true, Display::Size() / 2);
    Step();
    EXPECT_TRUE(isFiring);
    // The place lies left of the screen, and no release comes through ScreenPressed. The end of
    // the drag alone has to stop the fire.
    InputControl::GetInstance()->OnScreenDragEnd(fire.Get(), nullptr, {-20, 0});
    Step();
    EXPECT_FALSE(isFiring);
}

// The last order to drive was his last for now.
TEST_F(NorwendHandTest, WhoReturnsStandsStill) {
    Touch(1, &pad->GetObject(), true, OnPad(0, 80));
    Step(1);
    // The finger is still on the pad when he falls and leaves it while he is down. The release has
    // to count even then, or the old order would drive him on as soon as he is alive again.
    server.sender.T2C_norwendbattle_object_destruction({{kEnemy, kSelf, 0}});
    Step(1);
    Touch(1, &pad->GetObject(), false, OnPad(0, 80));
    norwendbattle_baseinformation_struct info = field.norwends[0].baseinformation;
    info.status = enum_norwendbattle_object_status_type::alive;
    server.sender.T2C_norwendbattle_update_object({info});
    Step(0.1f);
    const Vector3 back = PlaceOf(kSelf);
    Step(1);
    EXPECT_FALSE(Find(kSelf)->IsDead());
    EXPECT_LT(Distance(back.Flat(), PlaceOf(kSelf).Flat()), 0.1f);
}

TEST_F(NorwendHandTest, TwoFingersDriveAndFireAndTurn) {
    const Vector2 middle = Display::Size() / 2;
    Touch(1, &pad->GetObject(), true, OnPad(0, 80));
    Touch(2, fire, true, middle);
    Step(0.2f);
    EXPECT_TRUE(isFiring);
    const float yaw = Find(kSelf)->BattleData->GetObject().Angles().y;
    Drag(2, {40, 0}, middle);
    Step(0.1f);
    EXPECT_GT(std::abs(Maths::DeltaAngle(yaw, Find(kSelf)->BattleData->GetObject().Angles().y)), 1);
    Touch(1, &pad->GetObject(), false, OnPad(0, 80));
    Step();
    EXPECT_TRUE(isFiring);  // the other finger still does
    battle->Input->AddInteractivePauseTargets(NorwendBattleSpecialSysTarget::Drama, true);
    // The finger is lifted while a drama holds the input. If that release were lost, he would go
    // on firing after the pause with no finger on the button.
    Touch(2, nullptr, false, middle);
    battle->Input->AddInteractivePauseTargets(NorwendBattleSpecialSysTarget::Drama, false);
    Step();
    EXPECT_FALSE(isFiring);
}

// What is seen of two houses back to back touches no later than their bodies do.
TEST(WagonBodyTest, ReachesToTheEndsOfTheWagon) {
    float back = 0, front = 0;
    for (const auto& mesh : {Wagons::MakeBase(), Wagons::MakeHouse(2)})
        for (const Vector3& vertex : mesh->vertices) {
            back = std::min(back, vertex.z);
            front = std::max(front, vertex.z);
        }
    constexpr float kEaves = 0.2f;
    const WagonBody body({}, 0);
    // The other wagon is turned by 180 degrees, so back meets back and, below, front meets front.
    // With a back end at -3 it stands at 2 * (-3 + 0.2) = -5.6: what is seen overlaps by 0.4, and
    // the bodies must touch too, so they may end at most 0.2 short of the mesh.
    EXPECT_GT(body.WayOutOf({{0, 0, 2 * (back + kEaves)}, 180}).Length(), 0) << back;
    EXPECT_GT(body.WayOutOf({{0, 0, 2 * (front - kEaves)}, 180}).Length(), 0) << front;
}

// The friend stands ahead of him, across his way; later he drives at him.
TEST_F(NorwendHandTest, WagonsDontPassThroughEachOther) {
    const auto tell = [&](Vector3 place, float yaw, Vector3 speed) {
        server.sender.T2C_norwendbattle_update_position({{.objectid = kFriend,
                                                          .position = {place.x, place.y, place.z, yaw},
                                                          .vec = {speed.x, 0, speed.z, 0},
                                                          .type = enum_norwendbattle_object_update_type::move}});
    };
    const auto bodyOf = [&](std::uint32_t id) {
        return WagonBody(PlaceOf(id), Find(id)->BattleData->GetObject().Angles().y);
    };
    const auto depth = [&] { return bodyOf(kSelf).WayOutOf(bodyOf(kFriend)).Length(); };
    const Vector3 start = PlaceOf(kSelf), ahead = start + Vector3(0, 0, 10);
    tell(ahead, 90, {});
    Step(0.5f);
    for (int i = 0; i < 3; ++i) {
        DrivenBy(0, 80);
        EXPECT_LT(depth(), 0.3f);
    }
    // He must really have driven, or the checks above would pass with both standing apart, and he
    // must have been stopped more than 3 before the friend's middle.
    EXPECT_GT(PlaceOf(kSelf).z, start.z + 2);
    EXPECT_LT(PlaceOf(kSelf).z, ahead.z - 3);

    const Vector3 stands = PlaceOf(kSelf);
    // Steps of 0.4 in a tenth of a second match the speed of 4 in the message. No finger is on the
    // pad now, so what moves the player is the friend pushing him.
    for (float way = 0; way < 10; way += 0.4f) {  // he backs, as his client tells
        tell(ahead - Vector3(0, 0, way), 90, {0, 0, -4});
        Step(0.1f);
        EXPECT_LT(depth(), 0.5f) << way;
    }
    EXPECT_GT(Distance(stands.Flat(), PlaceOf(kSelf).Flat()), 2);
}
