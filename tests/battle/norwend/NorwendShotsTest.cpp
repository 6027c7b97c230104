/*
 * Fires projectiles in a running battle and checks whom they hit, how hard and how long they last.
 * The fixture listens on the test's server for the damage this client reports and gathers it in
 * one list, which a test must clear before it judges a second shot. Fighters are added first, then
 * Begin() starts the battle, and only then can Fire() use a fighter's data. Fire() hands a skill
 * to the bullet manager, StepUntilOver() runs frames until no bullet is left, and RatesOf() reads
 * the result for one target. The parameterised suite takes skills from the table, while
 * MakeSkill() gives a plain one whose fields a test bends.
 */
#include "NorwendBattleGame.h"
#include "battle/norwend/bullets/NorwendBattleBulletManager.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacterBase.h"
#include "engine/Mesh.h"
#include "masterdata/NorwendBattleBulletType.h"
#include "masterdata/NorwendBattleSkillData.h"
#include "protocol/norwendbattle_action_struct.h"
#include "protocol/norwendbattle_damage_struct.h"

using namespace Norwend::Network::mission_protocol;
using Norwend::Zoz::NorwendBattleTableHelper;
using NorwendData::NorwendBattleBulletType;
using Skill = NorwendData::NorwendBattleSkillData;

class NorwendShotsTest : public NorwendBattleGame {
protected:
    NorwendShotsTest() { server.receiver.C2T_norwendbattle_damage.Add(this, &NorwendShotsTest::OnDamage); }
    // One message can carry several hits. They are appended in order of arrival, so the first rate
    // RatesOf() returns for a target belongs to its first hit.
    void OnDamage(const std::vector<norwendbattle_damage_struct>& all) {
        damages.insert(damages.end(), all.begin(), all.end());
    }
    static NorwendBattleBulletManager& Bullets() { return *NorwendBattleBulletManager::GetInstance(); }
    // Dereferences the result of Find(), so the object must already be in the battle.
    NorwendBattleBattleData& DataOf(std::uint32_t object) { return *Find(object)->BattleData; }
    void Place(std::uint32_t object, Vector3 place) {
        Find(object)->BattleCharacterController->SyncPositionAndRotation(place, 0, true);
    }
    Vector3 MiddleOf(std::uint32_t object) { return DataOf(object).NorwendBattleRealColliderWorldCenter(); }

    // The direction comes from the two points, so they must differ: {4, 3, -20} to {4, 3, 20}
    // gives {0, 0, 1}. An id of 0 in at means a shot without a target. The skill is handed over by
    // address, so the caller keeps it alive while the bullet flies. The result is empty when the
    // manager refuses the shot.
    Ref<NorwendBattleBulletBase> Fire(std::uint32_t who, const Skill& skill, Vector3 from, Vector3 to,
                                      std::uint32_t at = 0) {
        return Bullets().CreateBullet(DataOf(who), {.skillData = &skill,
                                                    .startPosition = from,
                                                    .direction = (to - from).Normalized(),
                                                    .targetPosition = to,
                                                    .targetData = at ? &DataOf(at) : nullptr,
                                                    .IsLocal = true});
    }
    // Until it is over, and whatever it has fired.
    float StepUntilOver() {
        float time = 0;
        // The bound of 40 simulated seconds keeps a bullet that never ends from hanging the test.
        // The time returned is then about 40, which the callers' limits turn into a failure.
        for (; !Bullets().Bullets().empty() && time < 40; time += 1.0f / 60)
            Step();
        return time;
    }
    // The size of the result is the number of hits on that object, so tests use it to show that
    // somebody was hit exactly once.
    std::vector<float> RatesOf(std::uint32_t object) const {
        std::vector<float> rates;
        for (const auto& damage : damages)
            if (damage.objectid == object)
                rates.push_back(damage.damagerate);
        return rates;
    }

    std::vector<norwendbattle_damage_struct> damages;
};

static Skill MakeSkill(NorwendBattleBulletType type) {
    Skill skill;
    skill.code = 900;
    skill.bulletType = type;
    skill.bulletSpeed = 30;
    skill.bulletSize = 0.5f;
    skill.baseFireRangeFar = 60;
    // Equal to the far range, so within its range a shot loses nothing by distance, and the rates
    // in the piercing test depend on penetrateRate alone.
    skill.decreaseStartDistance = 60;
    skill.decreaseMinRate = 0.3f;
    skill.penetrateRate = 0.5f;
    return skill;
}

// ---- All kinds

// A monster beside the player fires whatever there is: once driven by this client, once by another one.
class NorwendShotKindsTest : public NorwendShotsTest, public testing::WithParamInterface<std::uint64_t> {};

// The first half fires for a monster of this client and expects damage reports. The second lets
// the server announce the same skill for another client's monster: the bullet must appear here,
// but its hits are for the other client to report.
TEST_P(NorwendShotKindsTest, OnlyWhoFiresItTellsWhomItHits) {
    constexpr std::uint32_t kOthers = kMonster + 1;
    AddMonster(kMonster, 10, {0, 1, -10, 180});
    // The trailing 9 marks this monster as driven by another client; the first one leaves that
    // argument out.
    AddMonster(kOthers, 10, {5, 1, -10, 180}, 9);
    Begin();
    const auto skill = NorwendBattleTableHelper::GetNorwendBattleSkillData(GetParam());
    ASSERT_TRUE(skill);
    const Vector3 from = DataOf(kMonster).GetMobFrontFirePos(), to = MiddleOf(kSelf);
    // Stops at the first hit. With 50 as the bound, a skill that never hits anybody fails at the
    // check after the loop.
    for (int shots = 0; damages.empty() && shots < 50; ++shots) {  // some fly wherever chance takes them
        ASSERT_TRUE(Fire(kMonster, *skill, from, to, kSelf));
        EXPECT_LT(StepUntilOver(), 20);
    }
    EXPECT_FALSE(damages.empty());
    // Any target with an id below kEnemy is accepted, not just kSelf, since a blast may catch
    // somebody beside the one aimed at.
    for (const auto& damage : damages)
        EXPECT_TRUE(damage.fromobjectid == kMonster && damage.objectid < kEnemy && damage.damagerate > 0);
    // The last check of this test expects an empty list, so the hits of the first half must go.
    damages.clear();

    norwendbattle_action_struct action{.objectid = kOthers, .skillcode = GetParam(), .targetibjectid = kSelf};
    action.position_begin = {from.x, from.y, from.z, 0};
    action.position_end = {to.x, to.y, to.z, 0};
    action.position_direction = {0, 0, -1};
    // A skill that fires on the first notice ends the loop there. Sending the second notice
    // regardless could put another bullet in the air and break the count of one below.
    for (int i = 0; i < 2 && Bullets().Bullets().empty(); ++i) {  // an attack is told when it begins and when it fires
        server.sender.T2C_norwendbattle_action_notify({action});
        Step(0.1f);
    }
    EXPECT_EQ(Bullets().Bullets().size(), 1u);
    EXPECT_LT(StepUntilOver(), 20);
    EXPECT_TRUE(damages.empty());
}
// These are skill codes of the master table. A code the table doesn't know stops its test at
// ASSERT_TRUE.
INSTANTIATE_TEST_SUITE_P(All, NorwendShotKindsTest,
                         testing::Values(1, 2, 3, 4, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 17, 18, 21, 22, 23, 24,
                                         25));

// ---- What they do

TEST_F(NorwendShotsTest, AShotPiercesUntilItIsTooWeakAndEndsAtAWall) {
    Begin();
    const Skill skill = MakeSkill(NorwendBattleBulletType::Straight);
    // Starts 10 units beside the nearer enemy and aims through him at the other one. The first hit
    // counts in full, 1.0, and the second is multiplied by penetrateRate: 1.0 * 0.5 = 0.5.
    Fire(kSelf, skill, MiddleOf(kEnemy) + Vector3{10, 0, 0}, MiddleOf(kOtherEnemy));
    StepUntilOver();
    EXPECT_EQ(RatesOf(kEnemy), (std::vector{1.0f}));
    EXPECT_EQ(RatesOf(kOtherEnemy), (std::vector{0.5f}));
    damages.clear();
    Fire(kSelf, skill, {4, 3, -20}, {4, 3, 20});
    // At speed 30, 0.7 s is about 21 units, so the shot ends near z = 1, at the wall. The whole
    // way to z = 20 would take 1.33 s, and the full range of 60 would take 2 s.
    EXPECT_NEAR(StepUntilOver(), 0.7f, 0.1f);
    EXPECT_TRUE(damages.empty());
}

TEST_F(NorwendShotsTest, AShellHitsWhomItsBlastSees) {
    Begin();
    Skill skill = MakeSkill(NorwendBattleBulletType::Parabola);
    skill.gravity = 1;
    skill.damageRange = 12;
    const Vector3 enemy = PlaceOf(kEnemy);
    // Drops the shell from 6 units above a point 4 units beside the enemy. The range of 12 reaches
    // both enemies; each must be hit once, and the shooter not at all.
    Fire(kSelf, skill, enemy + Vector3{-4, 6, 0}, enemy + Vector3{-4, 0, 0});
    StepUntilOver();
    EXPECT_EQ(RatesOf(kEnemy).size(), 1u);
    EXPECT_EQ(RatesOf(kOtherEnemy).size(), 1u);
    EXPECT_TRUE(RatesOf(kSelf).empty());
    damages.clear();
    // He is now 8 units from where the shell lands, still within its range of 12, so it is the
    // wall between z = -4 and z = 4 that has to keep him unharmed.
    Place(kEnemy, {5, 0, 4});  // behind the wall
    Fire(kSelf, skill, {5, 6, -4}, {5, 0, -4});
    StepUntilOver();
    EXPECT_TRUE(damages.empty());
}

// Repeats the blast that the wall stopped in the test before, with the same points and range, but
// the target is a wagon the computer drives. Here the wall must not count.
TEST_F(NorwendShotsTest, NoWallSavesAWagonOfTheComputerFromABlast) {
    constexpr std::uint32_t kStray = 300;
    AddPlayer(kStray, 0, 2, {5, 1, 4, 180});
    // AddPlayer() has just appended this wagon, so back() is the right one. Its computer data has
    // to be filled in before Begin() reads the field.
    auto& ai = field.norwends.back().baseinformation.ai_information;
    ai = {.objectid = kStray, .ai_controller = kAccount, .ai_charactercode = 1, .order = "[ordertype]:8"};
    Begin();
    Place(kStray, {5, 0, 4});
    Skill skill = MakeSkill(NorwendBattleBulletType::Parabola);
    skill.gravity = 1;
    skill.damageRange = 12;
    Fire(kSelf, skill, {5, 6, -4}, {5, 0, -4});
    StepUntilOver();
    EXPECT_EQ(RatesOf(kStray).size(), 1u);
}

TEST_F(NorwendShotsTest, AMineWaitsForSomebody) {
    Begin();
    Skill skill = MakeSkill(NorwendBattleBulletType::Claymore);
    skill.gravity = 1;
    skill.damageRange = 6;
    skill.freeParam1 = 3;
    // Longer than the 4.3 s this test steps, so the mine can't end by age, and its end must come
    // from the enemy.
    skill.lifeTime = 10;
    Fire(kSelf, skill, {-30, 2, 0}, {-30, 0, 1});
    Step(3);
    EXPECT_EQ(Bullets().Bullets().size(), 1u);
    // A friend close by must neither set the mine off nor be hurt.
    Place(kFriend, {-30, 0, 2});
    Step(1);
    EXPECT_TRUE(damages.empty());
    // About 2.2 units from the point the mine was thrown at, which is within both freeParam1 and
    // damageRange.
    Place(kEnemy, {-32, 0, 0});
    Step(0.3f);
    EXPECT_EQ(RatesOf(kEnemy).size(), 1u);
    EXPECT_TRUE(Bullets().Bullets().empty());
}

// The ground of real places is a surface, which rays meet from below, too.
TEST_F(NorwendShotsTest, TheGroundHidesNobodyFromWhatBurstsOnIt) {
    auto& meadow = scene.Root().AddChild("Meadow");
    meadow.layer = Norwend::Zoz::LayerUtility::MapHit.Layer();
    // Four corners at heights from 0.1 to 0.4 and two triangles that share a diagonal make a
    // slightly sloping surface without thickness. A ray that starts just below it would hit it,
    // and that must not shield the enemy.
    meadow.Add<MeshCollider>().mesh =
        Shared<Mesh>::Make(std::vector<Vector3>{{-99, 0.1f, -97}, {-95, 0.3f, 98}, {97, 0.2f, 99}, {96, 0.4f, -98}},
                           std::vector<int>{0, 1, 2, 0, 2, 3});
    Begin();
    for (const auto type : {NorwendBattleBulletType::Claymore, NorwendBattleBulletType::TopAttack}) {
        Skill skill = MakeSkill(type);
        skill.gravity = 1;
        skill.damageRange = 6;
        skill.freeParam1 = 5;
        skill.homing = 1;
        for (int place = 0; place < 5; ++place) {
            // The offset along z runs from -2 to 2 over the five rounds, so the ground under the
            // burst differs a little each time. The farthest is about 2.8 units from the enemy,
            // within the mine's 5 and the blast's 6. The mine is thrown beside him, while the
            // other kind aims at him.
            const Vector3 enemy = PlaceOf(kEnemy), near = enemy + Vector3{2, 0, static_cast<float>(place) - 2};
            Fire(kSelf, skill, near + Vector3{0, 4, 0}, type == NorwendBattleBulletType::Claymore ? near : enemy);
            StepUntilOver();
            EXPECT_EQ(RatesOf(kEnemy).size(), 1u) << static_cast<int>(type) << " at " << place;
            damages.clear();
        }
    }
}

TEST_F(NorwendShotsTest, APatternThatFiresItselfFiresNothing) {
    Begin();
    // A copy, so the changes below don't reach the table that other tests read.
    Skill skill = *NorwendBattleTableHelper::GetNorwendBattleSkillData(22);
    skill.freeParam2 = 999;  // there is none
    // Has to exist before the shot, as it counts what is logged from here on.
    Log::Capture log;
    EXPECT_TRUE(Fire(kSelf, skill, {0, 2, -20}, {0, 0, 0}));
    EXPECT_LT(StepUntilOver(), 0.1f);
    EXPECT_EQ(log.Lines().size(), 1u);
    // With an unknown attack code the manager refuses the shot at once, whereas the missing
    // follow-up skill above still gave a bullet that ended quickly and left one line in the log.
    skill.multiAttackCode = "Unheard of";
    EXPECT_FALSE(Fire(kSelf, skill, {0, 2, -20}, {0, 0, 0}));
}

TEST_F(NorwendShotsTest, OnlyWhomThisClientDrivesFiresHere) {
    Begin();
    const Skill skill = MakeSkill(NorwendBattleBulletType::Straight);
    // Refused although Fire() marks the shot as local: who drives the shooter decides.
    EXPECT_FALSE(Fire(kEnemy, skill, {0, 2, 20}, {0, 0, 0}));
    EXPECT_TRUE(Fire(kSelf, skill, {0, 2, -20}, {0, 0, 0}));
}

TEST_F(NorwendShotsTest, WhoFiresAWeaponWithoutSpeedDoesntFillTheAir) {
    Begin();
    Skill skill = MakeSkill(NorwendBattleBulletType::Straight);
    skill.bulletSpeed = 0;
    Fire(kSelf, skill, {0, 2, -20}, {0, 2, 0});
    // A bullet that doesn't move never uses up its range, so time has to end it, after 30 s. That
    // lies below the 40 s at which StepUntilOver() gives up, so the two can't be confused.
    EXPECT_NEAR(StepUntilOver(), 30, 0.1f);
}

TEST_F(NorwendShotsTest, ThePlayerIsWarnedWhileHeStandsWhereItWillStrike) {
    AddMonster(kMonster, 10, {0, 1, -14, 180});
    Begin();
    std::vector<bool> warnings;
    struct Listener : Tracked {
        std::vector<bool>* told;
        void OnZone(bool isInside) { told->push_back(isInside); }
    } listener;
    listener.told = &warnings;
    battle->onRuningInToSkillZone.Add(&listener, &Listener::OnZone);
    const auto& ring = *NorwendBattleTableHelper::GetNorwendBattleSkillData(10);
    // The same attack with a smaller freeParam1 strikes earlier, so the two zones overlap for a
    // while and end at different times.
    Skill shorter = ring;
    shorter.freeParam1 = 1;
    // The list needs one element type. Without as_const the second pointer would be Skill* beside
    // a const Skill*, and this wouldn't compile.
    for (const Skill* skill : {&ring, &std::as_const(shorter)})
        Fire(kMonster, *skill, {0, 1, -14}, {0, 1, -20}, kSelf);
    Step(1.5f);  // the second one has struck
    // One notice for two zones: the second zone adds no further true, and its end gives no false
    // while the first still threatens the player.
    EXPECT_EQ(warnings, (std::vector{true}));
    // The death of the shooter takes his remaining zone away, and that brings the single false.
    Find(kMonster)->BattleCharacterController->RequestChangeState(NorwendBattleFieldCharacterController::State::DEAD,
                                                                  {}, true);
    Step(0.1f);
    EXPECT_EQ(warnings, (std::vector{true, false}));
}
