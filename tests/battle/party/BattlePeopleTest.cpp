/*
 * Checks who is present in a battle and what server messages do to them. Many cases turn on order:
 * news about somebody may arrive before he does and has to wait for him, but must not outlive the
 * battle, as Begin() starts the next one on the same manager. Fighters' objects are reused, so
 * tests compare the battle's own list with the objects in the scene. Rings, the victory pose, boss
 * starts, music and the arithmetic of bonuses follow the same pattern of cause, some steps and a
 * check.
 */
#include <limits>

#include "BattleGame.h"
#include "battle/party/BattleCourse.h"
#include "battle/party/BattleMarkers.h"
#include "battle/party/BattleResults.h"
#include "battle/party/SideRing.h"
#include "battle/party/VictoryPose.h"
#include "characters/parts/CharacterMaterialColorController.h"
#include "characters/parts/MobPartObjectController.h"
#include "core/constants/CharacterMaterialColorID.h"
#include "engine/CharacterController.h"
#include "masterdata/BattleTableData.h"
#include "protocol/battle_barrier_notify_struct.h"
#include "protocol/battle_damage_struct.h"
#include "protocol/battle_gimmick_struct.h"
#include "protocol/battle_move_cancel_struct.h"
#include "protocol/battle_norwend_struct.h"
#include "protocol/enum_damage_type.h"
#include "protocol/enum_reaction.h"
#include "sound/SoundManager.h"
#include "world/states/BarrierController.h"

using namespace Norwend::Network::mission_protocol;
constexpr auto kHero = BattleRecords::kHero, kMonster = BattleRecords::kMonster;

class BattlePeopleTest : public BattleGame {
protected:
    // Sends the same monster twice in one message, so each use also tests that a repeated id makes
    // one fighter. The second of stepping gives him time to appear.
    void Pop(std::uint32_t id) {
        auto monster = BattleRecords(0, 1).battle.objects.monsters[0];
        monster.baseinformation.battleobjectid = id;
        server.sender.A2C_battle_pop_monster({monster, monster});
        Step(1);
    }
    // Counts objects in the scene, also inactive ones that wait in the pool, so it can exceed the
    // number of fighters in CharacterList.
    std::size_t Count() { return scene.Root().FindAllBelow<BattleObjectData>(true).size(); }
};

TEST_F(BattlePeopleTest, WhatIsToldTooEarlyWaitsButNotForTheNextBattle) {
    Begin(1, 1);
    // Neither 300 nor 301 exists yet. The news about 300 takes effect when he appears; that about
    // 301 is still waiting when the next battle begins and must be dropped with it.
    server.sender.A2C_battle_deadobject({300, 301});
    Pop(300);
    ASSERT_TRUE(Find(300));
    EXPECT_TRUE(Find(300)->IsDead());

    Begin(1, 1);
    Pop(301);
    ASSERT_TRUE(Find(301));
    EXPECT_FALSE(Find(301)->IsDead());
    EXPECT_FALSE(Find(300));
}

TEST_F(BattlePeopleTest, WhoeverHasWonLooksAsUsual) {
    Begin(1, 1);
    auto& hero = *Find(kHero);
    server.sender.A2C_battle_update_barrier({{kHero, {true, 3, 50, 80}}});
    hero.ColorCtrl->Add(Norwend::CharacterMaterialColorID::BattleTargetFriendCharacter);
    Step(1);
    // Reads the value anew at each call, as it is checked before and after the pose.
    const auto edge = [&] { return hero.ColorCtrl->Ctrl()->colors.EdgeRate; };
    EXPECT_GT(edge(), 0);
    VictoryPose().Take();
    Step(1);
    EXPECT_EQ(edge(), 0);
    EXPECT_TRUE(hero.BarrierCtrl->GetBarrierList().empty());
    // A hit that arrives after the victory must not colour him. The check follows after 0.1 s, as
    // a flash would fade with time.
    battle_damage_struct late{.damagetype = enum_damage_type::physics, .targetobjectid = kHero, .targetobjecthp = 40};
    late.damage.value = 4;
    server.sender.A2C_battle_damage({late});
    Step(0.1f);
    EXPECT_EQ(hero.ColorCtrl->Ctrl()->colors.Additional.r, 0);
}

TEST_F(BattlePeopleTest, WhoComesLaterHearsWhatHasHappenedToHim) {
    Begin(1, 1);
    // Returns a reference to the list and looks the fighter up on each call, so it may be used
    // only once 300 has appeared.
    const auto barriers = [this]() -> auto& {
        return Find(300)->BarrierCtrl->GetBarrierList();
    };
    // What waits is applied in the order it came: barrier 1 with 50 and barrier 2 with 70 go up,
    // then 1 goes down, leaving 2 with 70. In another order barrier 1 could remain.
    server.sender.A2C_battle_update_barrier({{300, {true, 1, 50, 80}}, {300, {true, 2, 70, 80}}});
    server.sender.A2C_battle_update_barrier({{300, {false, 1, 0, 80}}});
    server.sender.A2C_battle_damage({{.targetobjectid = 300, .targetobjecthp = 40}});
    Pop(300);
    ASSERT_TRUE(Find(300) && Find(300)->BarrierCtrl);
    EXPECT_EQ(Find(300)->NowHp(), 40);
    ASSERT_EQ(barriers().size(), 1u);
    EXPECT_EQ(barriers().at(2).ResistValue, 70u);
    server.sender.A2C_battle_update_barrier({{300, {true, 2, 30, 80}}});  // from then on at once
    EXPECT_EQ(barriers().at(2).ResistValue, 30u);
}

TEST_F(BattlePeopleTest, ALimbThatComesFirstWaitsForItsBody) {
    Begin(1, 1);
    auto monster = BattleRecords(0, 1).battle.objects.monsters[0];
    monster.baseinformation.battleobjectid = 301;
    // Names a body, 302, that isn't there yet, so this limb can't be attached when it arrives.
    monster.baseinformation.modelsocket = {.parentobjectid = 302, .socketmodelcode = monster.code};
    server.sender.A2C_battle_pop_monster({monster});
    Step(1);
    Pop(302);
    ASSERT_TRUE(Find(301) && Find(302));
    const auto socket = Find(301)->MobPartObjectCtrl->Socket();
    ASSERT_TRUE(socket);
    // Moves the body alone. After one step the limb has to be at its socket, which shows that it
    // is really attached and not just placed there once.
    Find(302)->GetObject().SetPosition({3, 0, 0});
    Step();
    EXPECT_LT(Distance(Find(301)->CharacterCtrl->GetObject().Position(), socket->Position()), 0.01f);
}

TEST_F(BattlePeopleTest, RingsTellSidesApartUntilTheResult) {
    Begin(2, 0);
    const auto rings = [this] { return scene.Root().FindAllBelow<CircularSectorMeshRenderer>().size(); };
    // Other things may draw with the same kind of mesh, so rings are counted as a difference from
    // here.
    const std::size_t before = rings();
    for (const auto& [id, one] : battle->CharacterList)
        SideRing::Lay(*one);
    Step();
    EXPECT_EQ(rings(), before + 2);
    battle->Markers->DeleteEffectsBeforeBattleResult();
    Step();
    EXPECT_EQ(rings(), before);

    battle_norwend_struct wagon{.bodycode = 20'000'000'001, .level = 1};
    wagon.baseinformation = {.battleobjectid = 30, .ownerid = 9, .teamid = 5, .hp = 100, .maxhp = 100, .scale = 1};
    wagon.parts.resize(1);
    wagon.parts[0].equip.code = 21'000'000'001;
    wagon.parts[0].equip.grid.bone = "X_F_Weapon_U_F";
    // The weapon is an object of the battle with an id of its own, 31, and a team, so it could be
    // taken for a fighter. No ring may appear for it.
    wagon.parts[0].baseinformation = {.battleobjectid = 31, .ownerid = 9, .teamid = 5};
    Run(battle->Objects->CreateBattleBlockNorwend({wagon}));
    ASSERT_TRUE(Find(31));
    battle->Markers->ShowSides();
    Step();
    EXPECT_EQ(rings(), before) << "its cannon is nobody's side";
}

TEST_F(BattlePeopleTest, EachBattleHasItsOwnPeopleOnce) {
    Begin(3, 2);
    EXPECT_EQ(Count(), 5u);
    // Three messages, each naming its monster twice, and one of them for a monster who is already
    // there: the count rises by one, from 5 to 6.
    Pop(300);
    Pop(300);
    Pop(kMonster);
    EXPECT_EQ(Count(), 6u);
    for (int battles = 0; battles < 4; ++battles) {
        Begin(3, 2);
        EXPECT_EQ(battle->CharacterList.size(), 5u);
    }
    EXPECT_LE(Count(), 6u);  // with a monster that waits for its next turn
}

// Each of them is a lot of work.
TEST_F(BattlePeopleTest, ACrowdThatJoinsComesOneAfterTheOther) {
    Begin(1, 1);
    auto others = BattleRecords(6, 0).battle.objects.characters;
    for (std::uint32_t i = 0; i < others.size(); ++i) {
        // Ids from 300 on don't clash with the hero and the monster already in the battle.
        others[i].baseinformation.battleobjectid = 300 + i;
        others[i].baseinformation.ownerid = 0;
    }
    battle->Objects->PopBattleCharacter(others);
    Step(0.3f);
    // Two were there, and after 0.3 s one of the six has joined. After three more seconds all of
    // them have: 2 + 6 = 8.
    EXPECT_EQ(Count(), 3u);
    Step(3);
    EXPECT_EQ(Count(), 8u);
}

TEST_F(BattlePeopleTest, TheServerSaysWhereSomebodyIsDriven) {
    constexpr float kNowhere = std::numeric_limits<float>::quiet_NaN();
    Begin(1, 1);
    auto& hero = Find(kHero)->GetObject();
    hero.SetPosition({1, 0, -5});
    battle_damage_struct damage{.targetobjectid = kHero, .targetobjecthp = 900};
    damage.reaction = {.id = enum_reaction::nomotion_knockback, .time = 0.5f};
    // The hero stands at x = 1, the server believes x = 0. After the 0.5 s of the push he must be
    // at the server's end point, not at his own place plus the way.
    damage.reaction.position_move_from = {0, 0, -5};  // he isn't quite there
    damage.reaction.position_move_to = {0, 0, -8};
    server.sender.A2C_battle_damage({damage});
    Step(1);
    EXPECT_LT(Distance(hero.Position(), {0, 0, -8}), 0.01f);
    // A position that isn't a number must be ignored. Had it been taken over, the distance would
    // be NaN and the comparison below would fail.
    server.sender.A2C_battle_force_move_notify({{kHero, {kNowhere, 0, kNowhere}}});
    EXPECT_LT(Distance(hero.Position(), {0, 0, -8}), 0.01f);
    // No step in between: a forced move takes effect with the message.
    server.sender.A2C_battle_force_move_notify({{kHero, {2, 0, 3}}});
    EXPECT_LT(Distance(hero.Position(), {2, 0, 3}), 0.01f);
}

TEST_F(BattlePeopleTest, AHitCountsAtOnceAndForThoseAloneWhoAreThere) {
    Begin(1, 1);
    battle_damage_struct damage{.damagetype = enum_damage_type::physics, .fromobjectid = kHero};
    damage.damage = {.value = 400, .height_coe = 1, .resist_coe = 1, .attr_coe = 1, .skill_coe = 1, .condition_coe = 1};
    // Nobody has this id. Its entry comes first in the message and must neither keep the second
    // from counting nor land on somebody else.
    damage.targetobjectid = 999;
    auto hit = damage;
    hit.targetobjectid = kMonster;
    hit.targetobjecthp = 600;
    server.sender.A2C_battle_damage({damage, hit});
    Step(0.5f);
    // The hit points are those the server states in targetobjecthp; the client doesn't work them
    // out from the damage value.
    EXPECT_EQ(Find(kMonster)->NowHp(), 600);
    EXPECT_EQ(Find(kHero)->NowHp(), 1000);
}

TEST_F(BattlePeopleTest, AThingMayStandBehindABarrier) {
    Begin(1, 1);
    battle_gimmick_struct barrel{.code = 1};
    barrel.baseinformation = BattleRecords(0, 1).battle.objects.monsters[0].baseinformation;
    barrel.baseinformation.battleobjectid = 400;
    // The barrier is part of the record itself, with no update message after it, so it has to be
    // set up when the thing is created.
    barrel.baseinformation.barrier = {true, 0, 50, 80};
    server.sender.A2C_battle_pop_gimmick({barrel});
    Step(1);
    ASSERT_TRUE(Find(400) && Find(400)->BarrierCtrl);
    EXPECT_EQ(Find(400)->BarrierCtrl->GetBarrierList().size(), 1u);
}

TEST_F(BattlePeopleTest, ABossThatNobodyHasWaitedForIsForgotten) {
    struct Listener : Tracked {
        void OnStartBoss() { ++count; }
        int count = 0;
    } listener;
    Begin(1, 1);
    // Nobody listens yet, and the next Begin() comes before anybody does. This start must not be
    // delivered to the listener added afterwards.
    battle->Course->StartBoss(false, true);
    Step();
    Begin(1, 1);
    battle->OnStartBoss.Add(&listener, &Listener::OnStartBoss);
    Step(1.5f);
    EXPECT_EQ(listener.count, 0);
    // Proves that the listener does hear a start in its own battle, so the zero above isn't just a
    // missing connection.
    battle->Course->StartBoss(false, true);
    Step();
    EXPECT_EQ(listener.count, 1);
}

// Few battles have music of their own for those who fight together.
TEST_F(BattlePeopleTest, MusicGoesOnWhenOthersJoin) {
    auto& sound = scene.Root().AddChild("Sound").Add<Norwend::Zoz::SoundManager>();
    Begin(1, 1);
    // Whichever way the music is asked for, the battle's usual piece must be the one playing, so a
    // shared battle without its own music doesn't fall silent.
    const auto expectMusic = [&](bool isShared, bool isSmooth) {
        battle->PlayBattleBGM(isShared, isSmooth);
        Step(0.5f);
        EXPECT_TRUE(sound._IsPlayingBGM());
        EXPECT_EQ(sound.PlayBGMID, static_cast<int>(battle->TableData->bgm));
    };
    expectMusic(false, true);
    expectMusic(false, false);
    expectMusic(true, true);
    expectMusic(true, false);
}

TEST(BattleResults, BonusesMultiplyWithinWhatACoinCanCount) {
    using Bonuses = DataResultWin::Bonuses;
    const auto value = [](const Bonuses& bonuses) { return BattleResults::CalcBonusValue(bonuses); };
    EXPECT_EQ(value({}), 0u);
    // 200 * 1 * 1.5 = 300: the rates multiply and the 50 of the second bonus doesn't enter. Adding
    // the amounts up would give 275 or 375.
    EXPECT_EQ(value({{200, 0, 0, 1, 0}, {50, 0, 0, 1.5f, 0}}), 300u);
    // As floats, 1.3 and 1.15 are stored slightly too small, so cutting off the exact products
    // would give 1299 here and 114 on the next line.
    EXPECT_EQ(value({{1000, 0, 0, 1.3f, 0}}), 1300u);
    EXPECT_EQ(value({{100, 0, 0, 1.15f, 0}}), 115u);
    // A negative product ends at 0, as the result is unsigned and would otherwise wrap to a huge
    // number.
    EXPECT_EQ(value({{200, 0, 0, -1, 0}}), 0u);
    // The product, 40'000'000'000, doesn't fit into 32 bits and stops at the largest value that
    // does.
    EXPECT_EQ(value({{4'000'000'000, 0, 0, 10, 0}}), 4'294'967'295u);
}
