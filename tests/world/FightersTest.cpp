/*
 * Drives the fighters of a battle through the notifications a server would send and checks the
 * health, state, place, look and skills they end with. The fixture installs a new BattleManager,
 * and its helpers build a hero (object 10, team 1) or a monster (object 20, team 2), give it a
 * remote controller and register it before a test acts on it. The tests then call the fighter's
 * controllers directly and let frames or seconds pass, because many results show only after
 * updates. Message times are milliseconds on a clock that starts at 1'000'000, so 1'003'000 lies
 * three seconds ahead.
 */
#include "battle/party/BattleManager.h"
#include "battle/party/MobBattleData.h"
#include "battle/party/NorwendBattleData.h"
#include "battle/party/PlayerBattleData.h"
#include "characters/actions/ActionController.h"
#include "characters/actions/ActionIds.h"
#include "characters/actions/MotionController.h"
#include "characters/looks/BattleCharacters.h"
#include "characters/looks/BattleNorwendCharacter.h"
#include "characters/looks/CharacterModelSwitchController.h"
#include "characters/parts/CharacterMaterialColorController.h"
#include "core/NetworkManager.h"
#include "core/ServerTime.h"
#include "engine/CharacterController.h"
#include "engine/Rendering.h"
#include "localworld/SampleInventory.h"
#include "masterdata/CharacterData.h"
#include "masterdata/MobData.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/SkillActionData.h"
#include "masterdata/SkillData.h"
#include "masterdata/lookups/Skills.h"
#include "protocol/battle_barrier_notify_struct.h"
#include "protocol/battle_condition_notify_struct.h"
#include "protocol/battle_damage_struct.h"
#include "protocol/battle_monster_struct.h"
#include "protocol/battle_norwend_struct.h"
#include "protocol/battle_skill_struct.h"
#include "protocol/battle_skillaction_struct.h"
#include "protocol/enum_battle_condition_type.h"
#include "protocol/enum_reaction.h"
#include "protocol/enum_select_target_type.h"
#include "tests/GameTest.h"
#include "tests/core/ServerClock.h"
#include "tests/masterdata/MasterDataTest.h"
#include "world/effects/BulletManager.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRootController.h"
#include "world/objects/RemoteObjectController.h"
#include "world/states/BarrierController.h"
#include "world/states/ConditionController.h"
#include "world/states/ObjectStateController.h"

using namespace Norwend::Network::mission_protocol;
using Norwend::ObjectState::OBJECT_STATE;
using Norwend::Zoz::BattleNorwendCharacter;

// Two fighters of the sample world, who hear of each other only what the server tells.
class FightersTest : public GameTest {
protected:
    // GoogleTest builds a new fixture for each test, so the manager set here replaces the one
    // before it and no fighter registered by an earlier test is left in its list. The members data
    // and clock are already constructed when this body runs.
    FightersTest() {
        BattleManager::SetInstance(Shared<BattleManager>::Make());
        // Both numbers must agree with ownerid and teamid in MakeHero: that makes the hero the
        // player's own, while the monster of team 2 counts as an enemy.
        Battle().SelfPlayerInfo.playerid = 4;
        Battle().SelfTeamID = 1;
    }
    BattleManager& Battle() { return *BattleManager::GetInstance(); }

    // Makes a newly created fighter ready for a test and hands back the same object, so that
    // MakeHero, MakeMonster and the Norwend test can end with it.
    template <class Data>
    Data& Take(Data& data) {
        // The tests speak to a fighter through RemoteCtrl, so it is filled in here. The word
        // template is needed because the type of data depends on the template parameter.
        data.RemoteCtrl = data.GetObject().template Require<RemoteObjectController>();
        Battle().AddCharacterList(data);
        // Three frames let the components do their first updates before a test looks at them.
        Frames(3);
        return data;
    }
    // The object ID is fixed at 10, so a test should call this once. The skills passed in become
    // active skills in the order given, and the tests find the first of them in slot 10; the
    // default skill comes from the character's row in the table.
    PlayerBattleData& MakeHero(std::vector<std::uint64_t> skills = {}) {
        battle_characterinformation_struct info;
        info.baseinformation = {.battleobjectid = 10, .ownerid = 4, .teamid = 1, .hp = 100, .maxhp = 100, .scale = 1};
        info.characterinfo.code = kHero;
        // The row is read without a check, so the sample data must contain kHero and its skill
        // entry.
        const auto row = Norwend::Zoz::DatabaseAsset::GetInstance().Database->CharacterTable.Find(kHero);
        info.defaultskill.skillcode = row->skill->defaultSkillCode;
        for (const auto skill : skills)
            info.activeskill.push_back({.skillcode = skill});
        return Take(Norwend::Zoz::BattlePlayerCharacter::MakePlayerCharacter(info, false, false));
    }
    // Takes the first mob of the table, which therefore must not be empty. A condition other than
    // 0 is part of the creation message, so it holds from the start instead of arriving later as
    // an update.
    MobBattleData& MakeMonster(std::uint32_t condition = 0) {
        const auto& mobs = Norwend::Zoz::DatabaseAsset::GetInstance().Database->MobTable;
        battle_monster_struct info{.code = (*mobs.begin()).value->code};
        info.baseinformation = {.battleobjectid = 20, .teamid = 2, .hp = 50, .maxhp = 50, .level = 3, .scale = 1};
        if (condition)
            info.baseinformation.conditions = {{.type = condition}};
        return Take(*Norwend::Zoz::BattleMobCharacter::MakeCharacter(info));
    }
    static constexpr std::uint64_t kHero = 60'000'000'203;
    const MasterData data{kSampleWorld};
    ServerClock clock{1'000'000};
};

// The health shown is the one the server reports: 50 at first, 30 after the hit, and 30 of 50 is
// 60 percent.
TEST_F(FightersTest, AHitTakesHealthAndPushesAndTheLastOneKills) {
    auto& hero = MakeHero();
    auto& monster = MakeMonster();
    battle_damage_struct hit;
    hit.fromobjectid = hero.ObjectID;
    hit.targetobjectid = monster.ObjectID;
    hit.damage = {.value = 20, .height_coe = 1, .resist_coe = 1, .attr_coe = 1, .condition_coe = 1};
    hit.targetobjecthp = 30;
    hit.reaction.id = enum_reaction::knockback;
    hit.reaction.time = 0.2f;
    hit.reaction.position_move_to = {2, 0, 0};
    monster.RemoteCtrl->OnRecvDamageNotify(hit);
    EXPECT_EQ(monster.NowHp(), 30);
    EXPECT_EQ(monster.PercentageHP(), 60);
    // The push lasts 0.2 seconds. Waiting twice as long shows that he stops at x = 2 and doesn't
    // slide past it.
    Wait(0.4f);
    EXPECT_NEAR(monster.GetObject().Position().x, 2, 0.01f);

    // The whole reaction is replaced, which also clears the old time and target place. The message
    // still says 30 health, yet the dead reaction must bring it to 0.
    hit.reaction = {.id = enum_reaction::dead};
    monster.RemoteCtrl->OnRecvDamageNotify(hit);
    EXPECT_EQ(monster.NowHp(), 0);
    Frames(2);
    EXPECT_TRUE(monster.IsDead());
}

// A second death arrives while the resurrection may still be running. The end of that earlier
// state must not put him back on his feet.
TEST_F(FightersTest, WhoFallsWhileHeGetsUpStaysDown) {
    auto& hero = MakeHero();
    hero.RemoteCtrl->Dead(hero, {});
    Frames(3);
    hero.StateCtrl->ForceChangeState(OBJECT_STATE::RESURRECTION);
    Frames(3);
    EXPECT_FALSE(hero.IsDead());
    hero.RemoteCtrl->Dead(hero, {});
    // Long enough for an unfinished resurrection to end and give itself away.
    Wait(3);
    EXPECT_TRUE(hero.IsDead());
}

// His player sees who he is and what he can do.
TEST_F(FightersTest, WhoeverIsOwnedHasAPictureAndASkillBesideIt) {
    constexpr std::uint32_t kFirstButton = 10;
    battle_characterinformation_struct info;
    info.baseinformation = {.battleobjectid = 10, .ownerid = 4, .teamid = 1, .hp = 100, .maxhp = 100, .scale = 1};
    for (const auto& owned : LocalWorld::SampleInventory().character.characters) {
        info.characterinfo = owned;
        info.defaultskill.skillcode = owned.defaultskill;
        // The same message is used for each character, so without this the skills of the one
        // before would pile up in front and slot 10 would show the wrong one.
        info.activeskill.clear();
        for (const std::uint64_t code : owned.activeskill)
            info.activeskill.push_back({.skillcode = code});
        // These fighters don't go through Take: they are neither registered nor given a
        // RemoteCtrl, since only their data is examined.
        auto& one = Norwend::Zoz::BattlePlayerCharacter::MakePlayerCharacter(info, false, false);
        const auto* skill = one.GetSkill(kFirstButton);
        EXPECT_TRUE(one.PersonData() && one.PersonData()->battleIcon) << one.Name;
        EXPECT_TRUE(skill && skill->ExistSkill()) << one.Name;
    }
}

// Nobody glides on, and nobody runs on the spot.
TEST_F(FightersTest, AHeroBearsTheNameThatThePlayerGaveHim) {
    PlayerBattleData& hero = MakeHero();
    EXPECT_EQ(hero.Name, hero.CharacterData->name.Str());
    // A copy is changed and given back through Initialize, so a second initialization must replace
    // the name taken from the table.
    auto info = hero.PlayerInformation;
    info.characterinfo.name = "Wren";
    hero.Initialize(hero.ObjectType, info);
    EXPECT_EQ(hero.Name, "Wren");
}

// Interrupts a walk in three ways: by a reset, by a push and by death. Each time the remaining way
// must be forgotten, or he would go on towards the old goal.
TEST_F(FightersTest, WhoIsStoppedOnHisWayStaysThere) {
    auto& monster = MakeMonster();
    const auto& place = monster.GetObject();
    // Sends him 20 units further along x, to arrive at 1'005'000. The waits of this test add up to
    // 3.8 seconds by the end of the third walk, so that time still lies ahead whenever he is
    // stopped.
    const auto walk = [&] {
        const vector3_struct here{place.Position().x, 0, 0};
        monster.RemoteCtrl->OnRecvMoveNotify(1'005'000, {}, {here, {here.x + 20, 0, 0}}, true, false);
        Wait(0.5f);
        EXPECT_EQ(monster.StateCtrl->GetActiveState(), OBJECT_STATE::MOVE_REMOTE);
    };
    // Looks twice, a second apart, because a fighter who has merely slowed down could pass the
    // first look. The place is handed over by value and so stays the one where he was stopped,
    // while place.Position() is read anew.
    const auto expectRest = [&](float x, OBJECT_STATE state) {
        EXPECT_NEAR(place.Position().x, x, 0.1f);
        Wait(1);
        EXPECT_NEAR(place.Position().x, x, 0.1f);
        EXPECT_EQ(monster.StateCtrl->GetActiveState(), state);
    };
    walk();
    monster.RemoteCtrl->ResetMoveAndRotate();
    expectRest(place.Position().x, OBJECT_STATE::IDLE);

    walk();
    const float before = place.Position().x;
    battle_damage_struct hit{.targetobjectid = monster.ObjectID};
    hit.targetobjecthp = 30;
    hit.reaction.id = enum_reaction::nomotion_knockback;
    hit.reaction.time = 0.2f;
    // The push goes against the walk, so a rest of the old movement would show as a wrong x.
    hit.reaction.position_move_to = {before - 3, 0, 0};
    monster.RemoteCtrl->OnRecvDamageNotify(hit);
    Wait(0.3f);
    expectRest(before - 3, OBJECT_STATE::IDLE);

    walk();
    monster.RemoteCtrl->Dead(monster, {});
    expectRest(place.Position().x, OBJECT_STATE::DEAD);
}

// Follows the whole throw by the actions it plays, from flight through lying down to getting up
// and idling.
TEST_F(FightersTest, WhoIsThrownLandsOnceAndGetsUpOnce) {
    auto& monster = MakeMonster();
    monster.StateCtrl->ForceChangeState(OBJECT_STATE::BLOWOFF, Norwend::ObjectState::BlowOffExtend{{3, 0, 0}, 1, 2, 3});
    std::vector<std::uint32_t> played;
    for (int frames = 0; frames < 320; ++frames) {
        Frames();
        // An action is noted only when it differs from the last one, so one that goes on for many
        // frames gives a single entry. A second landing or a second rise would add entries and
        // break the comparison.
        if (const auto now = monster.ActionCtrl->PlayingActionID(); played.empty() || played.back() != now)
            played.push_back(now);
    }
    using Id = ACTION_ID;
    EXPECT_EQ(played, (std::vector<std::uint32_t>{Id::B_BLOW_ST_F, Id::B_BLOW_LP_F, Id::B_DOWN_ST_F, Id::B_DOWN_LP_F,
                                                  Id::B_DOWN_ED_F, monster.IdleActionID}));
}

// The skill is known but the action named for it isn't. The attack must then end by itself, or the
// monster would stay in it without anything to finish it.
TEST_F(FightersTest, ASkillThatTheTablesLackEnds) {
    auto& monster = MakeMonster();
    const auto code = monster.GetSkillID(0);
    ASSERT_TRUE(code);
    monster.RemoteCtrl->OnRecvUseSkillNotify({.actiontime = 1, .skillcode = code}, nullptr);
    EXPECT_TRUE(monster.IsAttackRemote());
    monster.RemoteCtrl->OnRecvSkillAction({.skillcode = code, .skillactioncode = 987'654'321}, nullptr);
    Frames(3);
    EXPECT_EQ(monster.StateCtrl->GetActiveState(), OBJECT_STATE::IDLE);
}

// Shortly before it is hit.
TEST_F(FightersTest, ASkillTurnsToItsNextTargetInTime) {
    auto& monster = MakeMonster();
    auto& hero = MakeHero();
    const auto code = monster.GetSkillID(0);
    const auto action = Norwend::Zoz::SkillTableHelper::GetSkillData(code)->skillActions[0].skillActionCode;
    const auto angle = [&] { return monster.GetObject().Angles().y; };
    hero.GetObject().SetPosition({5, 0, 0});
    monster.RemoteCtrl->OnRecvUseSkillNotify({.actiontime = 1, .skillcode = code}, hero);
    Wait(0.2f);
    const battle_skillaction_struct hit{.skillcode = code, .skillactioncode = action};
    monster.RemoteCtrl->OnRecvSkillAction(hit, hero);
    EXPECT_NEAR(angle(), 90, 0.1f);
    hero.GetObject().SetPosition({-5, 0, 0});
    monster.RemoteCtrl->OnRecvSkillRetarget(hit, hero, 1'000'500);
    Wait(0.3f);
    EXPECT_NEAR(angle(), 90, 0.1f);
    Wait(0.3f);
    EXPECT_NEAR(angle(), 270, 0.1f);
}

// Without an animation controller the action can't start and the call returns false, but the
// request must be remembered: once the controller is back and the motions are loaded, the death
// pose is playing though nobody asked again.
TEST_F(FightersTest, ABodyThatComesLateLiesWhereItsOwnerHasDied) {
    auto& monster = MakeMonster();
    auto& actions = *monster.ActionCtrl;
    actions.AttachAnimationController(nullptr);
    EXPECT_FALSE(actions.StartAction(ACTION_ID::B_DEATH_LP));
    actions.AttachAnimationController(monster.MotionCtrl);
    monster.LoadAllMotion();
    EXPECT_EQ(monster.MotionCtrl->NowMotion(), actions.MotionOf(ACTION_ID::B_DEATH_LP));
}

TEST_F(FightersTest, WhoComesInvisibleStaysSo) {
    constexpr std::uint32_t kInvisible = enum_battle_condition_type::invisible;
    auto& monster = MakeMonster(kInvisible);
    // Searches the renderers anew at each call, and one enabled part is enough to be seen. The
    // last check of the test also proves that there are parts to find, so the earlier ones didn't
    // pass on an empty body.
    const auto isSeen = [&] {
        const auto parts = monster.GetObject().FindAllBelow<Renderer>();
        return std::ranges::any_of(parts, [](const auto* part) { return part->IsEnabled(); });
    };
    EXPECT_FALSE(isSeen());
    EXPECT_FALSE(monster.CharacterCtrl->IsEnabled());
    // Invisibility from a condition outranks this call; only the removal of the condition shows
    // him again.
    monster.SetVisible(true);  // he stood before the lens of a camera
    EXPECT_FALSE(isSeen());
    monster.ConditionCtrl->OnRecvUpdateCondition({.remove_conditions = {kInvisible}});
    EXPECT_TRUE(isSeen());
}

// Three parts are asked for: a known one, an unknown one and a copy of the first. The unknown one
// is left out without a gap, so two remain and index 1 holds the third entry of the message.
TEST_F(FightersTest, ANorwendFightsWithAllThatIsMountedOnIt) {
    battle_norwend_struct info{.bodycode = 20'000'000'001, .level = 1};
    info.baseinformation = {.battleobjectid = 30, .ownerid = 4, .teamid = 1, .hp = 100, .maxhp = 100, .scale = 1};
    info.parts.resize(2);
    info.parts[0].equip.code = 21'000'000'001;
    info.parts[0].equip.grid.bone = "X_F_Weapon_U_F";
    info.parts[0].baseinformation.battleobjectid = 31;
    info.parts[1].equip.code = 5;  // unknown
    info.parts.push_back(info.parts[0]);
    info.parts[2].equip.grid.position.y = 3;  // where another body had its roof
    // A body that the tables don't know gives a null result, not a half-built Norwend.
    EXPECT_FALSE(BattleNorwendCharacter::MakeCharacter({.bodycode = 1}));
    auto& norwend = Take(*BattleNorwendCharacter::MakeCharacter(info));
    EXPECT_EQ(norwend.norwendCoverCode, 23000100101u);
    ASSERT_EQ(norwend.NorwendPartsData.size(), 2u);
    auto& cannon = norwend.NorwendPartsData[0]->GetObject();
    EXPECT_EQ(cannon.name, "NorwendParts_31");
    const Vector3 mount = norwend.GetObject().FindDescendant("X_F_Weapon_U_F")->Position();
    EXPECT_EQ(cannon.Position(), mount);
    // The part asks for a height of 3, but the result must stay less than 2 above the mount: the
    // position in the message isn't simply added.
    EXPECT_LT(norwend.NorwendPartsData[1]->GetObject().Position().y, mount.y + 2);
}

TEST_F(FightersTest, TheStrongestConditionIsShownAndAllOfThemCount) {
    constexpr std::uint32_t type = enum_battle_condition_type::stan;
    auto& hero = MakeHero();
    battle_condition_notify_struct notify;
    notify.update_conditions.push_back({.type = type, .expired_at = 1'002'000, .stack = 1});
    // An unknown type must still be recorded as a condition, and it must not keep the known one
    // beside it from working.
    notify.update_conditions.push_back({.type = 999'999, .stack = 1});  // the client doesn't know it
    hero.ConditionCtrl->OnRecvUpdateCondition(notify);
    EXPECT_TRUE(hero.ConditionCtrl->IsCondition(type) && hero.ConditionCtrl->IsCondition(999'999));
    EXPECT_TRUE(hero.ImmobilizedFlag.IsActive());
    EXPECT_TRUE(hero.ConditionCtrl->hasAction);

    hero.ConditionCtrl->StackFluctuation(type, -5);
    // Taking 5 from a stack of 1 has to stop at 0. Unsigned arithmetic without a limit would give
    // a huge number instead.
    EXPECT_EQ(hero.ConditionCtrl->StackedConditionDictionary().at(type).StackNumber, 0u);

    notify.update_conditions = {{.type = enum_battle_condition_type::metamorphose, .regist = true, .param = {20}}};
    hero.ConditionCtrl->OnRecvUpdateCondition(notify);
    EXPECT_FALSE(hero.ConditionCtrl->IsCondition(enum_battle_condition_type::metamorphose));  // he has resisted

    constexpr std::uint32_t kRefreshed = 304;  // the first one counts, also without an end
    // The same condition is sent twice without an end time, and the list must hold it once.
    for (int i = 0; i < 2; ++i)
        hero.ConditionCtrl->OnRecvUpdateCondition({.update_conditions = {{.type = kRefreshed, .stack = 1}}});
    EXPECT_EQ(std::ranges::count_if(hero.ConditionCtrl->RecievedConditionList(),
                                    [](const auto& info) { return info->ConditionType == kRefreshed; }),
              1);

    hero.RemoteCtrl->Dead(hero, {});
    // Death drops the conditions together with their hold on him. The question names that one
    // source, so being immobilized for another reason wouldn't matter here.
    EXPECT_FALSE(hero.ImmobilizedFlag.IsActive(NorwendObjectData::ImmobilizedByCondition));
    EXPECT_TRUE(hero.ConditionCtrl->RecievedConditionList().empty());
}

// Barriers are kept by element, and the unknown element 99 counts like the others. Updating
// element 1 changes its entry and adds none, so removing element 2 leaves two of three.
TEST_F(FightersTest, BarriersAreTakenOffOneByOne) {
    auto& hero = MakeHero();
    auto& barriers = *hero.BarrierCtrl;
    for (const std::uint32_t element : {1u, 2u, 99u})
        barriers.OnRecvUpdateBarrier({hero.ObjectID, {true, element, 50, 80}});
    // The value falls to 30, but the maximum sent along, 100, is ignored in favour of the 80 the
    // barrier started with.
    barriers.OnRecvUpdateBarrier({hero.ObjectID, {true, 1, 30, 100}});
    EXPECT_EQ(barriers.GetBarrierList().at(1).ResistValue, 30u);
    EXPECT_EQ(barriers.GetBarrierList().at(1).ResistMaxValue, 80u);  // as it was raised
    barriers.OnRecvUpdateBarrier({hero.ObjectID, {false, 2}});
    EXPECT_EQ(barriers.GetBarrierList().size(), 2u);
    barriers.ClearBarrier();
    EXPECT_TRUE(barriers.GetBarrierList().empty());
}

// A skill's rest has to survive transformations and a pause of the application, and its own code
// has to come back afterwards.
TEST_F(FightersTest, SkillsRestAndComeBackAfterTwoTransformations) {
    const auto& skills = Norwend::Zoz::DatabaseAsset::GetInstance().Database->SkillTable;
    std::vector<std::uint64_t> codes;
    for (const auto& [code, skill] : skills)
        if (skill->coolTime > 1 && codes.size() < 3)
            codes.push_back(code);
    ASSERT_EQ(codes.size(), 3u);
    auto& hero = MakeHero({codes[0], codes[0]});
    constexpr std::uint32_t kActive = 10;
    EXPECT_EQ(hero.GetSkillID(kActive), codes[0]);
    EXPECT_EQ(hero.GetSkill(kActive + 1), nullptr);  // the same one counts once
    auto& skill = *hero.GetSkill(kActive);
    EXPECT_TRUE(skill.IsUsable());

    const std::uint64_t code = skill.GetSkillData()->code;
    // The rest follows availabletime, three seconds after the clock's start, and not the 12
    // seconds given as the full cooldown.
    hero.OnRecvUpdateSkill({.skillcode = code, .skillcooltime = 12'000, .availabletime = 1'003'000});
    EXPECT_NEAR(skill.NormalCoolTime(), 3, 0.2f);
    EXPECT_FALSE(skill.IsUsable());
    // Two changes are followed by a single return, which must lead to codes[0]. If the second
    // change overwrote what was remembered, codes[1] would come back.
    skill.UpdateSkillDataByMetamorphose(hero, codes[1]);
    skill.UpdateSkillDataByMetamorphose(hero, codes[2]);
    skill.ReturnToDefaultSkill();
    EXPECT_EQ(skill.NormalId(), codes[0]);
    EXPECT_NEAR(skill.NormalCoolTime(), 3, 0.2f);
    skill.OnApplicationPauseRelease();
    EXPECT_NEAR(skill.NormalCoolTime(), 3, 0.2f);
    skill.ChargeCoolTime();
    // Releasing a pause works out the rest again. It must start from the newly charged cooldown,
    // or the old three seconds would return.
    skill.OnApplicationPauseRelease();
    EXPECT_NEAR(skill.NormalCoolTime(), skill.GetSkillData()->coolTime, 0.2f);
    EXPECT_EQ(hero.GetSkillSlotFromServerId(12345), BattleObjectData::kNoSlot);

    hero.OnRecvUpdateSkill({.skillcode = code, .availabletime = 1'003'000});
    hero.OnRecvUpdateSkill({.skillcode = code});  // it is ready after all
    // The last message gave no time and so cancelled the rest. The release must not revive the one
    // from the message before it.
    skill.OnApplicationPauseRelease();
    EXPECT_TRUE(skill.IsUsable());
}

TEST_F(FightersTest, WhoPassesForAThingIsAimedAtOnlyByThoseWhoLookForHim) {
    using Target = enum_select_target_type;
    auto& hero = MakeHero();
    auto& monster = MakeMonster();
    EXPECT_TRUE(hero.CanTarget(monster, static_cast<std::uint32_t>(Target::enemy)));
    EXPECT_FALSE(hero.CanTarget(monster, static_cast<std::uint32_t>(Target::ally)));
    EXPECT_FALSE(hero.CanTarget(hero, static_cast<std::uint32_t>(Target::self)));
    // Mimicry turns the same question from true to false although the monster is still on the
    // other team.
    monster.ConditionCtrl->InvokeCondition(
        std::vector<battle_condition_struct>{{.type = enum_battle_condition_type::mimicry, .stack = 1}});
    EXPECT_FALSE(hero.CanTarget(monster, static_cast<std::uint32_t>(Target::enemy)));
}

// The hero takes on the monster's body and skills through a condition, and both must go when it is
// removed.
TEST_F(FightersTest, SomebodyElsesBodyIsWornUntilTheConditionEnds) {
    auto& hero = MakeHero();
    auto& monster = MakeMonster();
    auto& bodies = *hero.ModelSwitchCtrl;
    // The body may need some frames to appear. The limit of 600 keeps a failed load from hanging
    // the test, and the assertion below stops it before a null pointer is used.
    for (int i = 0; i < 600 && !bodies.ActiveRootObject(); ++i)
        Frames();
    const auto* own = bodies.ActiveRootObject();
    ASSERT_TRUE(own);
    const std::size_t skills = hero.m_useSkillList.size();
    // Gives the monster another skill, so that the hero's list can be seen to grow when he takes
    // its shape.
    monster.SetUseSkill(1, hero.GetSkillID(0), 0);
    battle_condition_notify_struct notify;
    notify.update_conditions = {{.type = enum_battle_condition_type::metamorphose,
                                 .stack = 1,
                                 .param = {static_cast<float>(monster.ObjectID)}}};
    hero.ConditionCtrl->OnRecvUpdateCondition(notify);
    for (int i = 0; i < 600 && bodies.ActiveRootObject() == own; ++i)
        Frames();
    EXPECT_NE(bodies.ActiveRootObject(), own);
    // His own body is switched off but kept, which is why the same pointer can be expected again
    // at the end.
    EXPECT_FALSE(own->IsActive());
    EXPECT_EQ(&hero.ColorCtrl->Ctrl()->GetObject(), bodies.ActiveRootObject());  // it is the one that flashes
    EXPECT_GT(hero.m_useSkillList.size(), skills);
    // The condition is removed from an inactive hero, so the return to his own body and skills
    // must work in that state too.
    hero.GetObject().SetActive(false);  // the battle is over
    hero.ConditionCtrl->OnRecvUpdateCondition({.remove_conditions = {enum_battle_condition_type::metamorphose}});
    Frames(3);
    EXPECT_EQ(bodies.ActiveRootObject(), own);
    EXPECT_EQ(hero.m_useSkillList.size(), skills);
}

TEST_F(FightersTest, WhatIsCutOffBeforeItsTriggerDoesntGoOff) {
    // Effects need this root in the scene before an action starts one.
    scene.Root().AddChild("Effects").Add<EffectRootController>();
    auto& hero = MakeHero();
    auto actions = Shared<ActionList>::Make();
    // The effect line stands between the beginnings of actions 1 and 2 and so belongs to action 1.
    // Starting action 2 must put its effect out.
    ActionDataLoader::Read({"b,1,1,0,5", "e,0,60002011,60002011,0,2,1,0,0,0,0,0,0,,1,0,1,1", "b,2,1,0,5"}, *actions, 0);
    hero.ActionCtrl->AttachActionList(actions);
    const auto isSeen = [&] {
        // Controllers may stay in the scene after their effect has ended, so only those that
        // aren't dormant count as seen.
        return std::ranges::any_of(scene.FindAll<EffectController>(), [](auto* one) { return !one->IsDormancy(); });
    };
    hero.ActionCtrl->StartAction(1);
    Wait(0.3f);
    EXPECT_TRUE(isSeen());
    hero.ActionCtrl->StartAction(2);
    Wait(0.1f);
    EXPECT_FALSE(isSeen());
}

TEST_F(FightersTest, BulletsFlyAndArrive) {
    BulletManager::SetInstance(Shared<BulletManager>::Make());
    auto& bullets = *BulletManager::GetInstance();
    scene.Root().AddChild("Effects").Add<EffectRootController>();
    auto& hero = MakeHero();
    auto& monster = MakeMonster();
    hero.GetObject().SetPosition({});
    monster.GetObject().SetPosition({0, 0, 6});
    // Fires from hero to monster with common values. The change runs last, just before the bullet
    // is made, so a case can override any of them.
    const auto shoot = [&](std::uint32_t type, auto change) {
        NorwendData::SkillActionData action;
        action.bulletType = static_cast<std::uint8_t>(type);
        action.bulletEffectID = 7;
        action.bulletSpeed = 10;
        action.bulletEffectRadius = 1;
        change(action);
        BulletManager::CreateBullet(hero, nullptr, action, monster, {});
    };
    const auto plain = [](auto&) {};
    // Updates the manager by hand before each frame, at 60 steps a second, and returns how many
    // bullets are left: 0.3 seconds make 18 steps.
    const auto step = [&](float seconds) {
        for (int i = 0; i < static_cast<int>(seconds * 60); ++i) {
            bullets.OnUpdate();
            Frames();
        }
        return bullets.BulletCount();
    };
    for (const std::uint32_t type : {1, 3, 7, 8, 10, 12}) {
        shoot(type, plain);
        // At speed 10 over a distance of 6 the flight takes 0.6 seconds. Halfway through, at 0.3,
        // the effect is near z = 3; at 0.8 the bullet has arrived and is gone.
        EXPECT_EQ(step(0.3f), 1u) << type;
        const float z = scene.FindAll<EffectController>().back()->GetObject().Position().z;
        EXPECT_NEAR(z, 3, 0.6f) << type;
        EXPECT_EQ(step(0.5f), 0u) << type;
        Wait(1.2f);
    }
    for (const std::uint32_t type : {1, 3, 7}) {  // what would never arrive
        shoot(type, [](auto& action) { action.bulletSpeed = 0; });
        // With no speed these would hang in the list for good, so they must be dropped within six
        // steps.
        EXPECT_EQ(step(0.1f), 0u) << type;
    }
    monster.GetObject().SetPosition({3, 0, 0});
    shoot(2, [](auto& action) { action.arcPointOffsetZ = 2; });  // behind him
    step(0.1f);
    // The offset of 2 runs on along the line from shooter to target: 3 + 2 = 5 on x, even though
    // the field is named for Z.
    EXPECT_NEAR(scene.FindAll<EffectController>().back()->GetObject().Position().x, 5, 0.1f);
    EXPECT_EQ(step(2), 0u);
    monster.GetObject().SetPosition({0, 0, 6});
    shoot(2, plain);  // plays once
    EXPECT_EQ(step(0.5f), 1u);
    EXPECT_EQ(step(0.8f), 0u);
    // An effect ID of 0 leaves no bullet behind.
    shoot(1, [](auto& action) { action.bulletEffectID = 0; });
    EXPECT_EQ(step(0.1f), 0u);
    shoot(5, plain);
    shoot(5, plain);
    shoot(5, [](auto& action) { action.bulletEffectID = 8; });
    // Three shots of type 5 leave one bullet, and the unknown type 99 then adds none.
    EXPECT_EQ(bullets.BulletCount(), 1u);
    shoot(99, plain);
    EXPECT_EQ(bullets.BulletCount(), 1u);
}
