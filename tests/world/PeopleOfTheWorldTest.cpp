/*
 * Leads characters of the field and of battle through their states and checks which state is
 * active, which motion plays and where the body stands. The fixture builds a body with actions,
 * model and ids; a fighter also gets a battle manager, health and a first stand. A test then
 * requests a state, which has to hold its own against others, or forces one, and lets frames pass
 * before it looks at the outcome. Managers are shared instances and are put in place before
 * anything asks for them.
 */
#include "battle/party/BattleManager.h"
#include "battle/party/PlayerBattleData.h"
#include "characters/actions/ActionController.h"
#include "characters/actions/ActionFiles.h"
#include "characters/actions/ActionIds.h"
#include "characters/actions/HeadLook.h"
#include "characters/actions/MotionController.h"
#include "characters/looks/CharacterBase.h"
#include "characters/looks/CharacterModels.h"
#include "field/scene/FieldManager.h"
#include "masterdata/lookups/Skills.h"
#include "protocol/battle_skillaction_struct.h"
#include "tests/GameTest.h"
#include "tests/core/TestFolder.h"
#include "tests/masterdata/MasterDataTest.h"
#include "tests/world/InWorld.h"
#include "world/objects/MobFieldData.h"
#include "world/objects/SelfPlayerFieldData.h"
#include "world/states/ObjectStateBase.h"

using namespace Norwend;
using namespace Norwend::ObjectState;
using enum Norwend::ObjectState::OBJECT_STATE;

namespace {

class PeopleOfTheWorld : public GameTest {
protected:
    // Somebody with a body and the actions of its kind.
    template <class Data>
    Data& Make(ObjectKind kind, Zoz::ActionSet actions, std::uint32_t idle, std::uint32_t move) {
        Zoz::PlayerModelData look;
        look.fullBody = 101'0001'01;
        auto& data = NorwendObjectData::SetupObjectComponent<Data>(scene.Root().AddChild("Hero"), kind);
        // The call goes through the base, so an Initialize that Data declares for itself can't
        // hide this one. Data therefore has to derive from NorwendObjectData.
        static_cast<NorwendObjectData&>(data).Initialize();
        // The ids come after Initialize, so nothing that it writes can replace them.
        data.IdleActionID = idle;
        data.MoveActionID = data.RotationActionID = move;
        data.UseFineAction = true;
        Zoz::ActionFiles(actions, look).LoadAction(*data.ActionCtrl);
        Zoz::CharacterBase::BindModel(data, *Zoz::CharacterModels::Make(look), look);
        return data;
    }
    auto& MakeFieldPlayer() {
        return Make<Zoz::SelfPlayerFieldData>(ObjectKind::FieldSelf, Zoz::ActionSet::FieldPlayer, ACTION_ID::F_IDLE,
                                              ACTION_ID::F_RUN);
    }
    // Each call installs a new battle manager before the fighter is built, so characters
    // registered earlier aren't in it. The fighter that comes back has already had two frames to
    // stand.
    PlayerBattleData& MakeFighter() {
        BattleManager::SetInstance(Shared<BattleManager>::Make());
        auto& fighter = Make<PlayerBattleData>(ObjectKind::BattlePlayer, Zoz::ActionSet::BattlePlayer,
                                               ACTION_ID::B_IDLE, ACTION_ID::B_RUN);
        fighter.MaxHp = 100;
        fighter.SetNowHp(100);
        fighter.StateCtrl->RequestState(IDLE);
        Frames(2);
        return fighter;
    }

    // Members are built in this order and destroyed in reverse, so the folder is there before the
    // tables and outlives them.
    const TestFolder folder;
    const MasterData tables{"{}"};
};

}  // namespace

// ---- In the field

TEST_F(PeopleOfTheWorld, StandsRunsAndStops) {
    auto& hero = MakeFieldPlayer();
    auto& motion = *hero.MotionCtrl;
    hero.StateCtrl->RequestState(IDLE);
    Frames(2);
    EXPECT_EQ(motion.NowMotion(), MOTION_ID::F_IDLE);
    // The wanted first step is set before the request, so that the state finds it when it begins.
    motion.RequireMotion = MotionController::eRequireMotion::Run_Left;
    hero.StateCtrl->RequestState(MOVE_REMOTE);
    Frames(2);
    EXPECT_EQ(motion.NowMotion(), MOTION_ID::F_RUN_S_L2);
    // Start and stop each have a motion of their own that gives way after at most a second; the
    // state is MOVE_REMOTE all the while.
    Wait(1);
    EXPECT_EQ(motion.NowMotion(), MOTION_ID::F_RUN);
    EXPECT_EQ(hero.StateCtrl->GetActiveState(), MOVE_REMOTE);
    hero.StateCtrl->RequestState(IDLE);
    Frames(2);
    EXPECT_EQ(motion.NowMotion(), MOTION_ID::F_RUN_E_L);
    Wait(1);
    EXPECT_EQ(motion.NowMotion(), MOTION_ID::F_IDLE);
}

// In scenes they have learnt to run, but no last step.
TEST_F(PeopleOfTheWorld, StopsAlsoWithoutALastStep) {
    auto& actor = Make<Zoz::SelfPlayerFieldData>(ObjectKind::FieldSelf, Zoz::ActionSet::PreviewPlayer,
                                                 ACTION_ID::F_IDLE, ACTION_ID::F_RUN);
    // Without fine motion the missing steps would prove nothing, so the test ends here if it is
    // off.
    ASSERT_TRUE(actor.MotionCtrl->UseFineMotion);
    for (const auto& [state, motion] : {std::pair{MOVE_REMOTE, MOTION_ID::F_RUN}, {IDLE, MOTION_ID::F_IDLE}}) {
        actor.StateCtrl->RequestState(state);
        // Two frames are enough here, while the field player above is still in its first or last
        // step after the same two.
        Frames(2);
        EXPECT_EQ(actor.MotionCtrl->NowMotion(), motion);
    }
}

TEST_F(PeopleOfTheWorld, TurnsTheShortWayAndStandsOnceTurned) {
    auto& hero = MakeFieldPlayer();
    auto& state = *hero.StateCtrl;
    // From 10 to -90 it is 100 degrees down through zero, but 260 the other way. Angles read as 0
    // to 360, so -90 shows as 270, and a value above 270 after three frames means that zero was
    // passed. The long way would still be at a small angle.
    state.DirectRotate(10);
    state.SetFreeRotateAngle(-90);
    state.RequestState(ROTATION_REMOTE);
    Frames(3);
    EXPECT_EQ(state.GetActiveState(), ROTATION_REMOTE);
    EXPECT_GT(hero.GetObject().Angles().y, 270);
    Wait(0.5f);
    EXPECT_NEAR(hero.GetObject().Angles().y, 270, 0.01f);
    EXPECT_FALSE(state.IsRotating());
    EXPECT_EQ(state.GetActiveState(), IDLE);
}

TEST_F(PeopleOfTheWorld, AReactionEndsOrRepeats) {
    auto& hero = MakeFieldPlayer();
    auto& state = *hero.StateCtrl;
    state.RequestState(REACTION, ReactionExtend{300});
    Frames(2);
    EXPECT_TRUE(hero.ActionCtrl->IsNowPlayingAction(300));
    Wait(2.5f);
    EXPECT_EQ(state.GetActiveState(), IDLE);
    // With a second id the state doesn't end by itself: it is still there after five seconds,
    // twice the wait that was enough above. That the id is unknown changes nothing about it.
    state.RequestState(REACTION, ReactionExtend{300, 77'777});  // one that it doesn't know
    Wait(5);
    EXPECT_EQ(state.GetActiveState(), REACTION);
    // An unknown id in the first place has nothing to play, so the state gives up at once instead
    // of holding the hero.
    state.RequestState(REACTION, ReactionExtend{77'777});
    Wait(0.1f);
    EXPECT_EQ(state.GetActiveState(), IDLE);
}

TEST_F(PeopleOfTheWorld, HeadsTurnToWhatIsInteresting) {
    Zoz::FieldManager::SetInstance(Shared<Zoz::FieldManager>::Make());
    const auto field = Zoz::FieldManager::GetInstance();
    auto& hero = MakeFieldPlayer();
    hero.StateCtrl->RequestState(IDLE);
    // The mob is registered last, when id, height and place are already filled in.
    const auto show = [&](std::uint32_t id, Vector3 place) {
        auto& mob = InWorld<Zoz::MobFieldData>();
        mob.ObjectID = id;
        mob.IsEnable = true;
        mob.Height = 2;
        mob.GetObject().SetPosition(place);
        field->AddCharacterList(mob);
    };
    show(1, {0, 0, -2});  // behind
    // This one is farther away, about 5.1 against 2, and is still chosen, because the nearer one
    // is behind.
    show(2, {1, 0, 5});
    Wait(2.5f);
    const auto& head = *HeadLook::Of(hero.MotionCtrl->GetObject());
    // The gaze goes a little below the top of the mob, to 1.8 of its height of 2.
    EXPECT_EQ(head.targetPosition, Vector3(1, 1.8f, 5));
    EXPECT_NEAR(head.effect, 0.8f, 0.02f);
    // With the second mob gone the head returns to rest; the one behind doesn't take its place.
    field->RequestDestoryCharacter(2);
    Wait(2.5f);
    EXPECT_LT(head.effect, 0.05f);
}

// ---- Actions

TEST_F(PeopleOfTheWorld, WhatBelongsToAnActionHappensInItsTime) {
    struct Listener : Tracked {
        void OnTrigger(const std::string& kind) { heard += kind; }
        std::string heard;
    } listener;
    auto& hero = MakeFieldPlayer();
    auto& actions = *hero.ActionCtrl;
    // The new list has to be attached before the rows are read, since they are read into the list
    // that the controller holds.
    actions.AttachActionList(Shared<ActionList>::Make());
    // The triggers stand out of order, at 0.6, 0 and 0.2. At twice the speed they are due after 0,
    // 0.1 and 0.3 seconds, so "ab" is heard by 0.15.
    ActionDataLoader::Read({"b,900,0,1,1,2", "t,0,,0.6,c,", "t,0,,0,a,", "t,0,,0.2,b,"}, *actions.GetActionList(), 0);
    actions.onTrigger.Add(&listener, &Listener::OnTrigger);
    EXPECT_FALSE(actions.StartAction(901));
    EXPECT_TRUE(actions.StartAction(900));
    Wait(0.15f);  // at twice the speed
    EXPECT_EQ(listener.heard, "ab");
    actions.RequestHitStop(0.5f);
    Wait(0.4f);
    EXPECT_EQ(listener.heard, "ab");
    // By now 0.9 seconds have passed, 0.5 of them stopped. The remaining 0.4 make 0.8 of the
    // action, which is beyond c at 0.6.
    Wait(0.35f);
    EXPECT_EQ(listener.heard, "abc");
    // This makes 1.4 of the action: a new round has passed a and b, but not yet c.
    Wait(0.3f);
    EXPECT_EQ(listener.heard, "abcab");  // it repeats
    actions.StopAction();
    Wait(1);
    EXPECT_EQ(listener.heard, "abcab");
}

// ---- What is more important

TEST_F(PeopleOfTheWorld, RequestsKnowTheirPlace) {
    auto& fighter = MakeFighter();
    auto& state = *fighter.StateCtrl;
    // One frame settles what was requested since the last look.
    const auto becomes = [&](OBJECT_STATE wanted) {
        Frames();
        return state.GetActiveState() == wanted;
    };
    // All three come within one frame. BLOWOFF wins although DAMAGE was asked for both before and
    // after it, so rank counts and not order.
    state.RequestState(DAMAGE);
    state.RequestState(BLOWOFF, BlowOffExtend{{}, 1, 1, 1});
    state.RequestState(DAMAGE);
    EXPECT_TRUE(becomes(BLOWOFF));
    state.RequestState(KNOCKBACK);
    EXPECT_TRUE(becomes(BLOWOFF));
    state.ForceChangeState(REPEAT_SWING);  // nothing for a fighter
    state.RequestState(DEAD);
    EXPECT_TRUE(becomes(DEAD));
    state.RequestState(IDLE);
    EXPECT_TRUE(becomes(DEAD));
    // Force passes over the rank and gets even a dead fighter out of DEAD, which a request for
    // IDLE couldn't. The DEAD that follows in the same frame has to win it back.
    state.ForceChangeState(KNOCKBACK);
    state.RequestState(DEAD);  // who dies again doesn't get up for a late hit
    EXPECT_TRUE(becomes(DEAD));
    EXPECT_TRUE(fighter.ImmobilizedFlag.IsActive());
    // RESURRECTION is the request that DEAD gives way to. It leads to IDLE by itself and releases
    // the flag.
    state.RequestState(RESURRECTION);
    Wait(3);
    EXPECT_TRUE(becomes(IDLE));
    EXPECT_FALSE(fighter.ImmobilizedFlag.IsActive());
}

// ---- Skills

TEST_F(PeopleOfTheWorld, ASkillEndsWithTheActionOfItsLastGroup) {
    const MasterData skills(R"({
        "SkillActionTable": {"71": {"code": 71, "actionFileId": 1001, "trackingTarget": 1},
                             "72": {"code": 72, "actionFileId": 1002}},
        "SkillTable": {"7": {"code": 7, "skillActions": [{"skillActionCode": 71, "groupCode": 1},
                                                         {"skillActionCode": 72, "groupCode": 2}]}}})");
    auto& fighter = MakeFighter();
    auto& target = InWorld<BattleObjectData>();
    target.GetObject().SetPosition({9, 0, 0});
    auto& state = *fighter.StateCtrl;
    const auto skill = Zoz::SkillTableHelper::GetSkillData(7);
    ASSERT_TRUE(skill);
    state.ForceChangeStateAndUpdate(SP_ATK_REMOTE, SkillExtend{skill, target, {}});
    // Speaks to the active state directly, so it is of use only while the skill's state is active.
    const auto next = [&](std::uint64_t action, std::uint32_t index) {
        state.ActiveState()->OnSkillActionUpdate({.skillcode = 7, .skillactionindex = index, .skillactioncode = action},
                                                 target);
        Frames(2);
        return fighter.MotionCtrl->NowMotion();
    };
    EXPECT_EQ(next(71, 0), static_cast<MOTION_ID>(701));
    // The target lies along x, so facing it means an angle of 90.
    EXPECT_NEAR(fighter.GetObject().Angles().y, 90, 0.01f);
    Wait(1.5f);
    // The action of group 1 is over, but group 2 is still to come, so the state waits. After the
    // same time the last group ends it.
    EXPECT_EQ(state.GetActiveState(), SP_ATK_REMOTE);
    EXPECT_EQ(next(72, 1), static_cast<MOTION_ID>(702));
    Wait(1.5f);
    EXPECT_EQ(state.GetActiveState(), NONE);
    state.ForceChangeStateAndUpdate(SP_ATK_FAIL, SkillExtend{skill, target, {}});
    // No frame has passed: the failed skill is already over when the call returns.
    EXPECT_EQ(state.GetActiveState(), NONE);
}

// ---- Hits

TEST_F(PeopleOfTheWorld, APushEndsAtItsDestination) {
    auto& fighter = MakeFighter();
    // From (1, 2, 1) this leads to (4, 2, 5), whatever the other values of the hit are, even with
    // a zero.
    const Vector3 way{3, 0, 4};
    const std::pair<OBJECT_STATE, ObjectStateExtend> hits[] = {{KNOCKBACK, KnockbackExtend{way, 0.7f}},
                                                               {KNOCKBACK, KnockbackExtend{way, 0}},
                                                               {NO_MOTION_KNOCKBACK, KnockbackExtend{way, 0.25f}},
                                                               {BLOWOFF, BlowOffExtend{way, 1, 0.5f, 0.1f}}};
    for (const auto& [state, hit] : hits) {
        fighter.GetObject().SetPosition({1, 2, 1});
        fighter.StateCtrl->ForceChangeState(state, hit);
        Wait(3);
        EXPECT_EQ(fighter.GetObject().Position(), Vector3(4, 2, 5)) << static_cast<int>(state);
        EXPECT_EQ(fighter.StateCtrl->GetActiveState(), NONE);
    }
    // Values that aren't finite must not reach the position: the fighter stays where the last hit
    // left it.
    fighter.StateCtrl->ForceChangeState(KNOCKBACK, KnockbackExtend{{NAN, 0, 0}, INFINITY});
    Wait(1);
    EXPECT_EQ(fighter.GetObject().Position(), Vector3(4, 2, 5));
}

TEST_F(PeopleOfTheWorld, WhoWasSummonedVanishesAfterItsDeath) {
    auto& beast = MakeFighter();
    beast.IsSummon = true;
    beast.ObjectID = 5;
    const auto battle = BattleManager::GetInstance();
    battle->AddCharacterList(beast);
    // The reference beast is of no use once the object is destroyed; this Ref turns false instead
    // and can still be asked.
    const Ref<BattleObjectData> there = beast;
    beast.StateCtrl->RequestState(DEAD);
    Wait(1);
    EXPECT_TRUE(there && battle->FindCharacter(5));
    Wait(1.5f);
    EXPECT_FALSE(there || battle->FindCharacter(5));
}
