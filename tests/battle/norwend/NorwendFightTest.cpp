/*
 * Puts one fighter on a plain and follows its controller through its states: driving, jumping,
 * rushing, attacking, dying and hovering. As the local one it is moved by Steer or by requests,
 * and what it tells the server lands in `reports` and `shots`. With SetAsLocalUpdate(false) it
 * follows position messages instead. Time passes with Wait and Frames, after which the tests look
 * at its place and state. Obstacles are added on the layer for map hits, and either give way or
 * have to be passed.
 */
#include "battle/norwend/NorwendBattleManager.h"
#include "battle/norwend/characters/NorwendBattleBattleData.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacterBase.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacterController.h"
#include "characters/actions/ActionIds.h"
#include "core/LayerUtility.h"
#include "engine/CharacterController.h"
#include "field/scenery/GivesWay.h"
#include "masterdata/lookups/NorwendBattle.h"
#include "protocol/enum_norwendbattle_object_update_type.h"
#include "protocol/norwendbattle_action_struct.h"
#include "protocol/norwendbattle_baseinformation_struct.h"
#include "protocol/norwendbattle_object_position_sturct.h"
#include "tests/ServerGame.h"
#include "tests/world/InWorld.h"

using namespace Norwend::Network::mission_protocol;
using State = NorwendBattleFieldCharacterController::State;
using UpdateType = enum_norwendbattle_object_update_type;

// One who fights on a plain, driven by this client.
class NorwendFightTest : public ServerGame {
public:
    // Public because a test adds it to onBumped itself: a test body belongs to a derived class,
    // which may not take the address of a protected member through the base's name.
    void OnBumped() { ++bumps; }

protected:
    NorwendFightTest()
        : ServerGame(R"({"NorwendBattleSkilltable": {
            "1": {"code": 1, "objectState": 12, "customMotionFireTime": 0.5},
            "2": {"code": 2, "objectState": 8, "bulletSpeed": 10, "damageRange": 5},
            "3": {"code": 3, "objectState": 8, "damageRange": 5, "freeParam1": 2}}})") {
        LayGround();
        NorwendBattleManager::SetInstance(Shared<NorwendBattleManager>::Make());
        norwend.GetObject().SetPosition({0, 0.5f, 0});
        norwend.CharacterCtrl = norwend.GetObject().Add<CharacterController>();
        norwend.CharacterCtrl->center = Vector3(0, 1.6f, 0);
        // Half the height equals the radius, so the body is a ball. Its lowest point lies 0.1
        // above the object's own position.
        norwend.CharacterCtrl->radius = 1.5f;
        norwend.CharacterCtrl->height = 3;
        norwend.ObjectID = 7;
        // With these it is at full speed after half a second and about 3.75 away after the first
        // one; the places of the obstacles below rely on that.
        norwend.acceleration = 10;
        norwend.maxSpeed = 5;
        norwend.JumpSpeed = 12;
        // The controller gets its data before it is told that it is the local one.
        fighter.SetupBattleData(norwend);
        fighter.SetAsLocalUpdate(true);
        server.receiver.C2T_norwendbattle_update_position.Add(this, &NorwendFightTest::OnPosition);
        server.receiver.C2T_norwendbattle_action.Add(this, &NorwendFightTest::OnAction);
        // It starts half a unit up and drops to the ground first. Whatever it reported on the way
        // is cleared, so that tests see only their own reports.
        Wait(0.5f);
        reports.clear();
    }
    void OnPosition(const norwendbattle_object_position_sturct& report) { reports.push_back(report.type); }
    void OnAction(const std::vector<norwendbattle_action_struct>& actions) {
        shots += static_cast<int>(actions.size());
    }
    bool HasReported(std::uint32_t type) { return std::count(reports.begin(), reports.end(), type) > 0; }
    // Input has to be given anew in every frame, as a held key would do; once it ceases, the
    // fighter comes to a stop. In states that don't allow steering the frames pass without it.
    void Steer(int forward, float seconds) {
        for (float time = 0; time < seconds; time += 1.0f / 60) {
            if (fighter.CanHorizonalMoveByHumanInput())
                fighter.OnAddInputForce(forward, 0, true);
            Frames();
        }
    }
    NorwendBattleFieldCharacterController::Shot Shot(std::uint64_t skill) {
        return {.skillData = Norwend::Zoz::NorwendBattleTableHelper::GetNorwendBattleSkillData(skill), .IsLocal = true};
    }
    SceneObject& AddTent(float z) {
        auto& tent = scene.Root().AddChild("Tent");
        tent.layer = Norwend::Zoz::LayerUtility::MapHit.Layer();
        tent.SetPosition({0, 0, z});
        tent.Add<CapsuleCollider>().height = 3;
        // This is what sets a tent apart from the tree further down: the same collider on the same
        // layer, but it lies down for whoever comes.
        tent.Add<GivesWay>();
        return tent;
    }
    Vector3 Place() const { return norwend.GetObject().Position(); }

    NorwendBattleBattleData& norwend = InWorld<NorwendBattleBattleData>();
    // Has to stay below `norwend`: members are made in the order they are declared, and this one
    // is added to the object of the other.
    NorwendBattleFieldCharacterController& fighter = norwend.GetObject().Add<NorwendBattleFieldCharacterController>();
    std::vector<std::uint32_t> reports;
    int shots = 0, bumps = 0;
};

TEST_F(NorwendFightTest, ItDrivesAndTellsTheOthers) {
    EXPECT_TRUE(fighter.IsGroundActionLevel());
    Steer(1, 1);
    EXPECT_EQ(fighter.CurrentState(), State::MOVE);
    // Speeding up to 5 takes 0.5 seconds and 1.25 of the way, the rest of the second 2.5 more, so
    // it ends near 3.75.
    EXPECT_GT(Place().z, 2);
    EXPECT_LT(Place().z, 5);
    EXPECT_TRUE(HasReported(UpdateType::move));
    Wait(1);
    EXPECT_EQ(fighter.CurrentState(), State::IDLE);
    EXPECT_TRUE(HasReported(UpdateType::movestop));
    reports.clear();
    Wait(0.5f);
    EXPECT_TRUE(reports.empty());  // whoever stands has nothing to tell
}

TEST_F(NorwendFightTest, ATentInItsWayLiesFlatUntilItHasPassed) {
    auto& tent = AddTent(8);
    Steer(1, 1);
    // After one second it is still some 4 short of the tent, which mustn't lie down that early.
    EXPECT_EQ(tent.LocalScale().y, 1);
    Steer(1, 1);
    // About 5 further on it is at the tent, which lies flat under it.
    EXPECT_LT(tent.LocalScale().y, 0.5f);
    Steer(1, 2);
    EXPECT_GT(Place().z, 10);
    Wait(1);
    EXPECT_EQ(tent.LocalScale().y, 1);
    EXPECT_TRUE(tent.Get<CapsuleCollider>().IsEnabled());
}

TEST_F(NorwendFightTest, ATreeInItsWayIsFeltOnceAndPassed) {
    auto& tree = scene.Root().AddChild("Tree");
    tree.layer = Norwend::Zoz::LayerUtility::MapHit.Layer();
    tree.SetPosition({0, 0, 8});
    tree.Add<CapsuleCollider>().height = 3;
    fighter.onBumped.Add(this, &NorwendFightTest::OnBumped);
    Steer(1, 1);
    // Nearly 4 away from its trunk, and so not touched yet.
    EXPECT_EQ(bumps, 0);
    Steer(1, 1);
    EXPECT_LT(Place().z, 8);
    // It is pushed against the tree for many frames, yet that is a single bump, and it stays one
    // while the fighter is led round.
    EXPECT_EQ(bumps, 1);
    Steer(1, 4);
    EXPECT_GT(Place().z, 10);  // whoever goes on is led round it
    EXPECT_EQ(bumps, 1);

    auto& bush = scene.Root().AddChild("Bush");
    bush.layer = Norwend::Zoz::LayerUtility::MapHit.Layer();
    // The middle is 0.3 above the ground with a radius of 0.7, so the bush is a low, round hump
    // that reaches up to 1 and goes on below the ground.
    bush.SetPosition(Place() + Vector3(0, 0.3f, 4));
    bush.Add<SphereCollider>().radius = 0.7f;
    Steer(1, 5);
    EXPECT_GT(Place().z, bush.Position().z + 3);
}

TEST_F(NorwendFightTest, ATentGivesWayToOthers) {
    auto& tent = AddTent(3.5f);
    fighter.SetAsLocalUpdate(false);
    // At a speed of 4 it covers about 4.4 in 1.1 seconds, which takes it past the tent at 3.5. A
    // fighter that only follows messages has to flatten tents too.
    fighter.OnRecvRemotePositionUpdate({.objectid = 7, .vec = {0, 0, 4, 0}, .type = UpdateType::move});
    Wait(1.1f);
    EXPECT_GT(Place().z, 3.5f);
    EXPECT_TRUE(tent.Get<GivesWay>().IsFlat());
}

TEST_F(NorwendFightTest, ATentStandsUpOnceTheWagonOnItHasGone) {
    auto& tent = AddTent(20);
    auto& wagon = scene.Root().AddChild("Wagon");
    wagon.SetPosition(tent.Position());
    // Called directly, so the tent lies down for an object that has no controller and never moves.
    GivesWay::Before(wagon, tent.Position(), 1);
    Wait(0.5f);
    EXPECT_FALSE(tent.Get<CapsuleCollider>().IsEnabled());
    // The tent must not go on waiting for, or looking at, a wagon that is no longer there.
    wagon.DestroyNow();
    Wait(1);
    EXPECT_EQ(tent.LocalScale().y, 1);
    EXPECT_TRUE(tent.Get<CapsuleCollider>().IsEnabled());
}

TEST_F(NorwendFightTest, ItJumpsAndLands) {
    EXPECT_TRUE(fighter.RequestJump(false));
    Wait(0.35f);
    EXPECT_GT(Place().y, 0.5f);
    EXPECT_TRUE(HasReported(UpdateType::jump));
    Wait(1);
    EXPECT_NEAR(Place().y, 0, 0.2f);
    EXPECT_TRUE(HasReported(UpdateType::touchground));
    EXPECT_EQ(fighter.CurrentState(), State::IDLE);
}

TEST_F(NorwendFightTest, ItFallsOnceWhatItStoodOnHasGone) {
    using TakeAway = void (*)(SceneObject&);
    // Ground can vanish in three ways: it moves off, it is switched off or it is destroyed. Each
    // gets a fresh box, and the one that is moved goes 50 aside, out of the way of the next.
    for (const TakeAway takeAway : std::initializer_list<TakeAway>{[](SceneObject& box) {
                                                                       box.SetPosition({50, 1, 0});
                                                                   },
                                                                   [](SceneObject& box) { box.SetActive(false); },
                                                                   [](SceneObject& box) { box.DestroyNow(); }}) {
        auto& box = currentScene->Root().AddChild("Box");
        box.layer = Norwend::Zoz::LayerUtility::MapHit.Layer();
        box.SetPosition({0, 1, 0});
        box.Add<BoxCollider>().size = Vector3(6, 2, 6);
        // The box is 2 high with its middle at 1, so its top is at 2 and the fighter starts just
        // above it.
        norwend.GetObject().SetPosition({0, 2.1f, 0});
        Wait(1);
        // It has to stand on the box first, or being on the ground later would prove nothing.
        ASSERT_NEAR(Place().y, 2, 0.1f);
        takeAway(box);
        Wait(1);
        EXPECT_NEAR(Place().y, 0, 0.1f);
    }
}

TEST_F(NorwendFightTest, ARushLeadsAsFarAsItsSkillAndOneWithoutSpeedNowhere) {
    ASSERT_TRUE(fighter.RequestChangeState(State::RUSH, {.skill = Shot(2)}));
    Frames();
    // While it rushes, steering is refused, so the skill alone decides how far it goes.
    EXPECT_FALSE(fighter.CanHorizonalMoveByHumanInput());
    Wait(1);
    // 5 at a speed of 10 take half a second, so after one second the rush is long over.
    EXPECT_NEAR(Place().z, 5, 0.5f);
    EXPECT_EQ(fighter.CurrentState(), State::IDLE);
    ASSERT_TRUE(fighter.RequestChangeState(State::RUSH, {.skill = Shot(3)}));
    // Without a speed the range can't be covered in any time, so the rush has to end by itself
    // within a few frames instead of lasting for ever.
    Frames(4);
    EXPECT_EQ(fighter.CurrentState(), State::IDLE);
    EXPECT_NEAR(Place().z, 5, 0.5f);
}

TEST_F(NorwendFightTest, AnAttackIsToldWhenItBeginsAndWhenItFires) {
    auto self = Shared<NorwendBattleFieldCharacterBase>::Make();
    self->IsLocalCharacter = true;
    // Entered under the fighter's own ObjectID, so that looking up that id in the manager finds a
    // local character.
    NorwendBattleManager::GetInstance()->FieldAICharacters[norwend.ObjectID] = self;
    fighter.RequestFire(Shot(1));
    Wait(0.2f);
    EXPECT_EQ(fighter.CurrentState(), State::ATTACK);
    // The first action tells of the beginning, before the shot at 0.5 seconds.
    EXPECT_EQ(shots, 1);
    Wait(0.6f);
    // 0.8 seconds in, the shot has been fired and told as well. The count stays at 2 until the
    // motion is over.
    EXPECT_EQ(shots, 2);
    Wait(1.5f);
    EXPECT_EQ(fighter.CurrentState(), State::IDLE);
    EXPECT_EQ(shots, 2);
}

TEST_F(NorwendFightTest, WhoIsDeadStaysDeadUntilItIsRevived) {
    // The last argument forces the change. Even so, nothing but a resurrection leads out of death,
    // which the next line tries.
    fighter.RequestChangeState(State::DEAD, {}, true);
    EXPECT_FALSE(fighter.RequestChangeState(State::IDLE, {}, true));  // a late move doesn't save it
    Wait(0.5f);
    EXPECT_TRUE(norwend.IsDead());
    EXPECT_EQ(fighter.CurrentState(), State::DEAD_LOOP);
    // Without a radius the dead no longer stand in anybody's way; reviving has to give back the
    // 1.5.
    EXPECT_EQ(norwend.CharacterCtrl->radius, 0);
    EXPECT_NEAR(Place().y, 0, 0.2f);
    for (int i = 0; i < 2; ++i) {  // it dies again while it gets up
        fighter.OnRecvObjectResurrection({});
        Frames();
        fighter.RequestChangeState(State::DEAD, {}, true);
        Frames(2);
    }
    // Leaves the last death time to settle before the next revival.
    Frames(30);
    fighter.OnRecvObjectResurrection({});
    // Both messages come before the next frame, and the later one has to win: it is dead, not half
    // revived.
    fighter.RequestChangeState(State::DEAD, {}, true);  // told in the same frame
    Frames(3);
    EXPECT_TRUE(norwend.IsDead());
    fighter.OnRecvObjectResurrection({});
    Frames(3);
    EXPECT_FALSE(norwend.IsDead());
    EXPECT_EQ(norwend.CharacterCtrl->radius, 1.5f);
}

TEST_F(NorwendFightTest, WhomTheComputerDrivesGoesIntoThePoolAndComesBack) {
    auto& battle = *NorwendBattleManager::GetInstance();
    auto character = Shared<NorwendBattleFieldCharacterBase>::Make();
    // Ties the character to this fighter's data, so that the manager's entry and the object go
    // into the pool together.
    character->BattleData = norwend;
    battle.FieldAICharacters[norwend.ObjectID] = character;
    fighter.RequestChangeState(State::DEAD, {}, true);
    // The dead stay in view for a while. After 3.5 seconds this one has left the manager's list,
    // waits in the pool and is switched off.
    Wait(3.5f);
    EXPECT_FALSE(battle.IsAICharacter(norwend.ObjectID));
    ASSERT_EQ(battle.FieldAINorwendCharactersPool.size(), 1u);
    EXPECT_FALSE(norwend.GetObject().IsActive());
    norwend.GetObject().SetActive(true);
    Frames(2);  // longer than it should have stayed away
    // The object is active again by now, but the state still has to be brought back from death by
    // the resurrection.
    fighter.OnRecvObjectResurrection({});
    Frames(3);
    EXPECT_EQ(fighter.CurrentState(), State::IDLE);
}

TEST_F(NorwendFightTest, ABossIsLeftAloneWhileItChanges) {
    fighter.RequestChangeState(State::AWAKENING, {}, true);
    Frames(1);
    // The second idle motion is set as soon as the change begins, so it is already in place when
    // the state falls back to IDLE.
    EXPECT_EQ(norwend.IdleMotionId, MOTION_ID::NWB_BOSS_IDLE_2);
    Frames(3);
    // Once the change is over the boss may be hated again; a flag left behind would keep it from
    // being attacked.
    EXPECT_FALSE(fighter.IsDisabledHate);
    EXPECT_EQ(fighter.CurrentState(), State::IDLE);
}

TEST_F(NorwendFightTest, OthersFollowWhatTheServerTells) {
    fighter.SetAsLocalUpdate(false);
    const auto tell = [&](std::uint32_t type, vector4_struct position, vector4_struct speed = {}) {
        fighter.OnRecvRemotePositionUpdate({.objectid = 7, .position = position, .vec = speed, .type = type});
    };
    // The fourth number of a position is the heading in degrees. The other message field is the
    // speed: 3 along x, so about 3 after a second.
    tell(UpdateType::move, {0, 0, 1, 90}, {3, 0, 0, 0});
    Wait(1);
    EXPECT_NEAR(Place().x, 3, 0.3f);
    EXPECT_NEAR(norwend.GetObject().Angles().y, 90, 0.1f);
    tell(UpdateType::movestop, {3, 0, 0, 0});
    Wait(1);
    // It may roll on a little after the stop, but no more than 0.6 past the place it was told.
    EXPECT_LT(Place().x, 3.6f);
    EXPECT_EQ(fighter.CurrentState(), State::IDLE);
    tell(UpdateType::flowing, {30, 0, 0, 0});  // too far for it
    Frames();
    // 27 away is more than it could drive in one frame, so it is put there at once.
    EXPECT_NEAR(Place().x, 30, 0.5f);
    // A place that isn't a number is ignored. Had it been taken over, the comparison below would
    // fail, since NaN is near nothing.
    tell(UpdateType::sync, {NAN, 0, 0, 0});
    Frames();
    EXPECT_NEAR(Place().x, 30, 0.5f);
    // It moved, stopped and jumped across the plain, and sent none of it: only the local one
    // reports, or clients would echo each other.
    EXPECT_TRUE(reports.empty());
}

TEST_F(NorwendFightTest, WhoHoversRisesSlowerTheNearerItIs) {
    norwend.FloatingInfo = {.MaxFloatingSpeed = 4, .MaxFloatingHeight = 5, .MaxHeightDifference = 2};
    Wait(0.5f);
    // It rises at the full 4 for half a second, which makes 2, still 3 below its height.
    EXPECT_NEAR(Place().y, 2, 0.3f);
    Wait(4);
    // At full speed it would be at 18 by now; instead it slows down and stays at 5.
    EXPECT_NEAR(Place().y, 5, 0.3f);
}

TEST(NorwendBattleMoveTest, DirectionsAreThoseOfTheLargerHalf) {
    using Move = Norwend::ObjectState::NorwendBattleObjectStateMove;
    using Direction = Norwend::ObjectState::NorwendBattleMoveDirectionEnum;
    // Both parts are equally large here, and sideways wins the tie.
    EXPECT_EQ(Move::AnalyseDirection4({1, 0, 1}), Direction::Right);
    EXPECT_EQ(Move::AnalyseDirection4({0.5f, 0, -1}), Direction::Back);
    EXPECT_EQ(Move::AnalyseDirection8({-0.99f, 0, 0.1f}), Direction::Left);
    // Among eight directions an even split gets one of its own, while 0.1 against 0.99 above is
    // too little to count as forward.
    EXPECT_EQ(Move::AnalyseDirection8({-0.7f, 0, 0.7f}), Direction::ForwardLeft);
    // The direction needn't have a length of 1.
    EXPECT_EQ(Move::GetMoveMotionIdFormDirection({0, 0, 2}), MOTION_ID::B_RUN);
}
