/*
 * Checks how the local world holds battles: how they open, what a victory brings, what strengthens
 * a team and what becomes of whoever leaves in the middle. Many tests have the world begin a
 * battle by a command, follow it through the fixture's handlers, which copy messages into fields,
 * and go back with C2A_request_initialize_data so that another can begin. Others build a Fight or
 * a Melee themselves, with a timer that drops or collects what is put off. Fields are set back
 * before they are waited for, because a handler leaves its last value there.
 */
#include <cmath>

#include "GameServersTest.h"
#include "battle/party/BattleResults.h"
#include "core/GameTime.h"
#include "engine/Contains.h"
#include "localworld/Days.h"
#include "localworld/Deeds.h"
#include "localworld/Fight.h"
#include "localworld/FirstSteps.h"
#include "localworld/Newcomers.h"
#include "localworld/OwnFlags.h"
#include "localworld/TeamGains.h"
#include "localworld/Topic.h"
#include "models/formation/BattleFormationCardInfo.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/quest/BattleMemoriesModel.h"
#include "protocol/battle_initialize_base_struct.h"
#include "protocol/battle_join_info_struct.h"
#include "protocol/battle_memories_struct.h"
#include "protocol/battle_move_speed_struct.h"
#include "protocol/battle_move_struct.h"
#include "protocol/battle_self_playerinformation_struct.h"
#include "protocol/battle_skill_struct.h"
#include "protocol/boost_struct.h"
#include "protocol/drama_struct.h"
#include "protocol/enum_result_state.h"
#include "protocol/eunm_battle_ai_mode.h"
#include "protocol/quest_clear_type.h"
#include "tests/masterdata/MasterDataTest.h"

using namespace Norwend::Network::mission_protocol;

namespace {

constexpr std::uint32_t kBattle = 1001, kRaid = 7, kRival = 501;

// A topic that knows battles of its own: "contest raid" and "contest rival".
class Contests : public LocalWorld::Topic {
public:
    explicit Contests(LocalWorld::Players& players) : Topic(players, "contest") {
        Line("raid", "everybody fights one", &Contests::Raid);
        Line("rival", "everybody fights another one's team", &Contests::Rival);
    }

private:
    // opens and ends take the place of the usual messages, so kRaid in A2C_battle_raid_initialize
    // tells the fixture that the topic's own opening was used. A victory sends isWon as the number
    // 1, which OnBossResult puts into results.
    void Raid() {
        Begin({.code = kBattle,
               .opens = [](LocalWorld::Player& player, const auto& battle, const auto& self,
                           const auto&) { player.sender.A2C_battle_raid_initialize(battle, self, kRaid); },
               .ends = [](LocalWorld::Player& player, const LocalWorld::Fight& fight,
                          bool isWon) { player.sender.A2C_dailybossbattle_result(isWon, 0, fight.Damage()); }});
    }
    // The rival fights with the first two characters of the first connected player, so serials are
    // the same on both sides and ownerid or teamid has to tell them apart. Somebody must be
    // connected who owns at least two.
    void Rival() {
        const auto& owned = players.Connected().front()->belongings.inventory.character.characters;
        Begin({.code = kBattle, .rivalId = kRival, .rivalName = "Elowen", .rivals = {owned[0], owned[1]}});
    }
    void Begin(const LocalWorld::FightPlan& plan) {
        for (LocalWorld::Player* player : players.Connected())
            players.OnFight.Raise(*player, plan);
    }
};
using LocalWorld::Topic;
TOPIC(Contests);

class FightsTest : public GameServersTest {
public:
    void OnRaid(const battle_initialize_base_struct& told, const battle_self_playerinformation_struct&,
                std::uint32_t code) {
        battle = told;
        raid = code;
    }
    void OnFight(const battle_initialize_base_struct& told) { battle = told; }
    void OnSkills(const std::vector<battle_skill_struct>& told) {
        for (const auto& skill : told)
            users.push_back(skill.objectid);
    }
    void OnMoves(const std::vector<battle_move_struct>& told) { moves.insert(moves.end(), told.begin(), told.end()); }
    // chest doubles as the sign that a victory has been told: tests set it to 0 and wait until it
    // is not, which needs at least one item in found. learnt is what the first character has
    // really gained, while shown is worked out by the client's own BattleResults from the same
    // message. follower is 0 when no beast wants to come along.
    void OnWon(std::uint32_t, const DataResultWin::Bonuses& experience, const DataResultWin::Bonuses&,
               const DataResultWin::Items& found, const DataResultWin::Items&, const DataResultWin::Items&,
               const std::vector<result_character_param_struct>& characters, const drama_struct&,
               const characterinformation_struct& beast) {
        follower = beast.code;
        chest = found.size();
        usual = experience.at(0).basevalue;
        shown = BattleResults::CalcBonusValue(experience);
        learnt = characters.at(0).newexp - characters.at(0).oldexp;
    }
    void OnBoosts(const std::vector<boost_struct>& told) { boosts = told; }
    void OnMemories(const std::vector<battle_memories_struct>& told) { memories = told; }
    void OnClock(std::uint64_t end) { clockEnd = end; }
    void OnReturned(const battle_player_return_struct& told) { returned = told; }
    void OnRules(std::uint32_t, std::uint64_t told) { rules = told; }
    void OnBossResult(std::uint32_t result) { results.push_back(result); }
    void OnMessage(const std::string& text) { heard = text; }
    void OnFled() { hasFled = true; }
    bool hasFled = false;
    // As another program has left it.
    std::int64_t missed = 0;
    // The token leads to the account as soon as it is made, before the client goes on into the
    // game, so the world finds missed in the flag as if it had been stored there earlier.
    void OnAccount(std::uint32_t, bool, bool, bool, bool, const std::string& token, const std::string&) {
        players.Find(players.tickets.Find(token)).belongings.flags[LocalWorld::OwnFlags::kInBattle][0] = missed;
    }

protected:
    FightsTest() : data(kSampleWorld) {
        auto& hears = network->GetReceiver();
        hears.A2C_battle_raid_initialize.Add(this, &FightsTest::OnRaid);
        hears.A2C_battle_initialize.Add(this, &FightsTest::OnFight);
        hears.A2C_battle_result_win.Add(this, &FightsTest::OnWon);
        hears.A2C_notify_update_boost.Add(this, &FightsTest::OnBoosts);
        hears.A2C_dailybossbattle_result.Add(this, &FightsTest::OnBossResult);
        hears.A2C_response_battle_memories_info.Add(this, &FightsTest::OnMemories);
        hears.A2C_battle_skill_use.Add(this, &FightsTest::OnSkills);
        hears.A2C_battle_move_notfiy.Add(this, &FightsTest::OnMoves);
        hears.A2C_dailyboss_timer_start.Add(this, &FightsTest::OnClock);
        hears.A2C_battle_player_return.Add(this, &FightsTest::OnReturned);
        hears.A2C_request_battle_team_regulation.Add(this, &FightsTest::OnRules);
        EnterField();
    }

    const MasterData data;
    battle_initialize_base_struct battle;
    std::vector<battle_memories_struct> memories;
    battle_player_return_struct returned;
    std::uint64_t clockEnd = 0, rules = 0;
    std::uint32_t raid = 0;
    std::vector<std::uint32_t> results, users;       // the latter of skills
    std::size_t chest = 0;                           // what a victory has brought
    std::uint64_t usual = 0, shown = 0, learnt = 0;  // its experience: without boosts, as clients show it, and as it is
    std::vector<boost_struct> boosts;
    std::vector<battle_move_struct> moves;
    std::uint64_t follower = 0;
};

TEST_F(FightsTest, ATopicSaysHowItsBattleOpensAndEnds) {
    world.Tell("contest raid");
    ASSERT_TRUE(Until([&] { return raid == kRaid; }));
    EXPECT_FALSE(battle.objects.monsters.empty());
    world.Tell("battle win");
    ASSERT_TRUE(Until([&] { return !results.empty(); }));
    EXPECT_EQ(results, (std::vector<std::uint32_t>{1}));

    raid = 0;
    network->GetSender()->C2A_request_initialize_data(0);  // back in the field, where the next one may begin
    // The command is repeated on each try, because one that arrives before he is back begins
    // nothing. raid was set to 0, as the next battle has the same code.
    EXPECT_TRUE(Until([&] {
        world.Tell("contest raid");
        return raid == kRaid;
    }));
}

// He may be asked whether he means it while his team wins.
TEST_F(FightsTest, WhoeverFleesTooLateHasWon) {
    auto& sender = *network->GetSender();
    network->GetReceiver().A2C_battle_result_force_end.Add(this, &FightsTest::OnFled);
    // The order matters, for hasFled is not set back between the rounds: after the victory it must
    // still be false, and after the real flight true.
    for (const bool isTooLate : {true, false}) {
        memories.clear();
        battle = {};
        ASSERT_TRUE(Until([&] {
            world.Tell("battle start " + std::to_string(kBattle));
            return battle.battlecode == kBattle;
        }));
        if (isTooLate)
            world.Tell("battle win");
        sender.C2A_request_battle_escape(0);
        sender.C2A_request_battle_memories_info(0);
        ASSERT_TRUE(Until([&] { return !memories.empty(); }));  // what it was told before has come, too
        EXPECT_EQ(hasFled, !isTooLate);
        sender.C2A_request_initialize_data(0);
        ASSERT_TRUE(Until([&] { return !players.Connected().front()->isFighting; }));
    }
}

// A dungeon, an Enigma or a war ends without asking who fights there.
TEST_F(FightsTest, WhoIsLedAwayMeanwhileGoesThereOnceTheFightIsOver) {
    constexpr std::uint32_t kCave = 313;
    LocalWorld::Player& player = *players.Connected().front();
    const std::uint32_t before = player.area;
    const auto begin = [&] {
        raid = 0;
        world.Tell("contest raid");
        return Until([&] { return raid == kRaid; });
    };
    ASSERT_TRUE(begin());
    // OnLead may not change the area while he fights. The new place has to be remembered until
    // C2A_request_initialize_data takes him out of the battle, and then he arrives there instead
    // of where he was.
    players.OnLead.Raise(player, kCave);
    EXPECT_EQ(player.area, before);
    network->GetSender()->C2A_request_initialize_data(0);
    ASSERT_TRUE(Until([&] { return player.area == kCave; }));
    EXPECT_TRUE(begin()) << "he can fight again";
}

// Also when he tries again at once.
TEST_F(FightsTest, WhoHasLostABattleOfThePastMayWinTheNext) {
    constexpr std::uint32_t kMoss = 1001, kFoxes = 1002;
    auto& sender = *network->GetSender();
    auto& player = *players.Connected().front();
    const auto& team = player.belongings.teams.formations.front();
    // The first battle is lost and the second won, so both count as tries and one as cleared: 2
    // and 1 in the same entry.
    for (const std::uint32_t code : {kMoss, kFoxes}) {
        sender.C2A_request_battle_memories_create(code, team);
        ASSERT_TRUE(Until([&] { return battle.battlecode == code; }));
        int frames = 0;
        ASSERT_TRUE(Until([&] { return ++frames > 150; }));
        world.Tell(code == kMoss ? "battle lose" : "battle win");
        sender.C2A_request_initialize_data(0);
        ASSERT_TRUE(Until([&] { return !player.isFighting; }));
        sender.C2A_end_area_initialize(0);
    }
    sender.C2A_request_battle_memories_info(0);
    ASSERT_TRUE(Until([&] { return !memories.empty(); }));
    EXPECT_EQ(memories[0].try_count, 2u);
    EXPECT_EQ(memories[0].clear_count, 1u);

    constexpr int kWeek = 7, kSeconds = 24 * 3600;
    // EndOf gives the number of a day, and 86400 seconds a day turn it into Unix time: day 20000
    // would be 1728000000. The client works out a date of its own, and both have to name the same
    // moment.
    const std::int64_t end = LocalWorld::Days::EndOf(LocalWorld::Term::Week, LocalWorld::Days().Today());
    const DateTime promised = Norwend::Models::BattleMemoriesModel::WeekEnd();
    EXPECT_EQ(Norwend::GameTime::DateToUnix(promised), end * kSeconds);
    // Moves the remembered week back by seven days instead of moving the clock, so the next
    // question falls into a new week and the victory no longer counts.
    player.belongings.flags[LocalWorld::OwnFlags::kMemories][0] -= kWeek;
    memories.clear();
    sender.C2A_request_battle_memories_info(0);
    ASSERT_TRUE(Until([&] { return !memories.empty(); }));
    EXPECT_EQ(memories[0].clear_count, 0u);
}

TEST_F(FightsTest, ABossTowersAboveThoseOfTheLastWaveAlone) {
    constexpr std::uint32_t kQueenBehindOthers = 1005, kHawk = 1303;
    // The timer ignores what it is given, so the Fight stays as it was at its start. The first
    // monster is looked at: in kQueenBehindOthers it is one of those who come before the boss and
    // keeps scale 1, in kHawk it is larger.
    const auto sizeIn = [&](std::uint32_t code) {
        const LocalWorld::Fight fight(*players.Connected().front(), {.code = code}, [](double, const auto&) {});
        return fight.Describe(0).objects.monsters.at(0).baseinformation.scale;
    };
    EXPECT_EQ(sizeIn(kQueenBehindOthers), 1);
    EXPECT_GT(sizeIn(kHawk), 1);
}

// Whoever meets something else before is still taught by the first Mossling, who leaves him a better sword.
TEST_F(FightsTest, OnlyMosslingsTeachANewcomerToFight) {
    using namespace LocalWorld::FirstSteps;
    constexpr std::uint32_t kEmberFox = 1002;
    players.Connected().front()->SetFlag(kTutorials, kState, std::int64_t{1} << kMonster);
    std::map<std::uint32_t, std::size_t> chests;
    // The fox has to come first: if any battle used up the lesson, the extra item would lie in the
    // fox's chest, and the difference of one below would be gone.
    for (const std::uint32_t code : {kEmberFox, kBattle}) {
        chest = 0;
        ASSERT_TRUE(Until([&] {
            world.Tell("battle start " + std::to_string(code));
            return battle.battlecode == code;
        }));
        world.Tell("battle win");
        ASSERT_TRUE(Until([&] { return chest != 0; }));
        chests[code] = chest;
        network->GetSender()->C2A_request_initialize_data(0);
    }
    EXPECT_EQ(chests[kBattle], chests[kEmberFox] + 1);
}

// Those of the pass that everybody begins with last as long as it does. Of what he uses besides, one of a kind works.
// Who leads his team, what he carries and whose day it is count, too.
TEST_F(FightsTest, BoostsGiveMoreExperienceUntilTheyEnd) {
    constexpr std::uint64_t kTonic = 8000000502, kStrongTonic = 8000000503;
    constexpr std::uint32_t kGoodLessons = 7201;
    std::vector<std::uint32_t> ofToday;
    // The skills of today change with the date. If kGoodLessons is among them, everything grows by
    // another tenth, so the expected rate takes that in and the test holds on either kind of day.
    players.OnSkillsOfToday.Raise(ofToday);
    const double today = Contains(ofToday, kGoodLessons) ? 1.1 : 1;
    auto& player = *players.Connected().front();
    // Fights one whole battle and compares. usual is the experience without boosts, so a usual 100
    // at rate 1.44 should teach 144, and rounding may make a difference of one. shown has no such
    // margin, since the client must display exactly what was learnt.
    const auto expectTimes = [&](double rate) {
        rate *= today;
        chest = 0;
        ASSERT_TRUE(Until([&] {
            world.Tell("battle start " + std::to_string(kBattle));
            return battle.battlecode == kBattle;
        }));
        world.Tell("battle win");
        ASSERT_TRUE(Until([&] { return chest != 0; }));
        EXPECT_NEAR(static_cast<double>(learnt), static_cast<double>(usual) * rate, 1);
        EXPECT_EQ(learnt, shown);
        battle = {};
        network->GetSender()->C2A_request_initialize_data(0);
    };
    constexpr std::uint64_t kBadge = 8000000611;  // of the region
    // Takes away all the badges he has, as they would add a tenth from the start. One is given
    // back at the end to see that tenth.
    EXPECT_TRUE(player.belongings.Take(kBadge, player.belongings.CountOf(kBadge)));
    expectTimes(1.2);
    ASSERT_EQ(player.boosts.size(), 2u);
    for (const auto& boost : player.boosts)
        EXPECT_EQ(boost.expired_at, player.passes.front().ended_at * 1000);
    player.Boost(kTonic);
    expectTimes(1.2 * 1.2);
    // The stronger tonic replaces the weaker: 1.2 * 1.5 = 1.8 is expected, and not 1.2 * 1.2 * 1.5
    // = 2.16.
    player.Boost(kStrongTonic);
    expectTimes(1.2 * 1.5);
    // The last boost is the tonic that he took last. Once its time lies in the past, the world has
    // to take it out and tell the client the two that are left, those of the pass.
    player.boosts.back().expired_at = LocalWorld::Now() - 1;
    ASSERT_TRUE(Until([&] { return boosts.size() == 2; }));
    expectTimes(1.2);

    constexpr std::size_t kTeaches = 2;  // his leader skill
    auto& team = player.belongings.teams.formations.front();
    team.leader_serial = team.slots[kTeaches].serial;
    expectTimes(1.2 * 1.1);
    player.belongings.Give(kBadge);
    // Different kinds multiply: pass, leader and badge make 1.2 * 1.1 * 1.1 = 1.452, or 145 for a
    // usual 100.
    expectTimes(1.2 * 1.1 * 1.1);
}

TEST_F(FightsTest, ABeastFollowsWhoHasNoneOfItsKind) {
    auto& player = *players.Connected().front();
    auto& own = player.belongings.inventory.character.characters;
    // A reference to the living count, and no copy. leave waits for it to grow after he has gone
    // back, so the loop below does not run ahead of the victories that are counted.
    std::int64_t& won = player.belongings.flags[LocalWorld::OwnFlags::kDone][quest_clear_type::battle_count_win];
    const auto leave = [&] {
        const std::int64_t before = won;
        network->GetSender()->C2A_request_initialize_data(0);
        network->GetSender()->C2A_end_area_initialize(0);
        ASSERT_TRUE(Until([&] { return won > before; }));
    };
    const auto win = [&] {
        battle = {};
        chest = 0;
        world.Tell("battle start " + std::to_string(kBattle));
        ASSERT_TRUE(Until([&] { return battle.battlecode == kBattle; }));
        world.Tell("battle win");
        ASSERT_TRUE(Until([&] { return chest != 0; }));
    };
    LocalWorld::LeaveToNewcomer(player.belongings);
    // The first victory is in the start of the loop and each later one in its step, so the loop
    // ends in a battle just won, where the beast can still be invited. A count of ten victories is
    // the limit if none wants to follow.
    for (win(); !follower && won < 10; win())
        leave();
    const std::uint64_t beast = follower;
    ASSERT_NE(beast, 0u);
    world.Tell("battle refuse");
    for (int i = 0; i < 2; ++i)  // it still wants to
        network->GetSender()->C2A_request_battle_invite_monster(1, {});
    ASSERT_TRUE(Until([&] { return own.back().code == beast; }));
    // leave goes first, as he still stands in the battle that brought the beast. Ten more
    // victories have to pass without this one; another kind may follow.
    for (int i = 0; i < 10; ++i) {
        leave();
        win();
        EXPECT_NE(follower, beast);
    }
}

// Each level of a formation gives its places more than the one before, and cards make everybody stronger.
TEST_F(FightsTest, FormationsAndCardsMakeATeamStronger) {
    constexpr std::uint64_t kNone = 0, kWedge = 100301, kBetterWedge = 100302;
    auto& player = *players.Connected().front();
    auto& team = player.belongings.teams.formations.front();
    // team is the player's own, and a Fight takes its values from it when it is made, so setting
    // the formation and making a new Fight is enough to compare. No time passes in it, as its
    // timer drops each action.
    const auto attacksIn = [&](std::uint64_t formation) {
        team.formation_code = formation;
        const LocalWorld::Fight fight(player, {.code = kBattle}, [](double, const auto&) {});
        std::vector<float> attacks;
        for (const auto& one : fight.Values())
            attacks.push_back(one.status.physics_attack);
        return attacks;
    };
    const auto plain = attacksIn(kNone), wedge = attacksIn(kWedge), better = attacksIn(kBetterWedge);
    EXPECT_LT(plain[0], wedge[0]);
    EXPECT_LT(wedge[0], better[0]);
    EXPECT_EQ(plain[5], better[5]) << "who stands behind has more health";

    // One main card and four beside it, stored under the number of the formation. The check below
    // goes back to no formation, so the gain over plain comes from the cards.
    player.belongings.teams.cards[team.formation_id] = {team.formation_id, 1, {2, 3, 4, 5}};
    EXPECT_LT(plain[5], attacksIn(kNone)[5]);
}

// The main card of a deck has another one than the cards beside it. What all of them add together stays the same.
TEST_F(FightsTest, ABlessingHelpsThoseWhomItNames) {
    constexpr std::uint32_t kSword = 1, kHeart = 10;  // for those of fire, or else for elves; for healers, or else fire
    constexpr std::size_t kTraveller = 0, kRowan = 1, kMirelle = 2, kSable = 4;
    auto& player = *players.Connected().front();
    auto& team = player.belongings.teams.formations.front();
    team.formation_code = 0;
    // Both calls use the same two cards and change which of them is the main one. What the cards
    // add together cancels out in the quotients, and what remains is the blessing.
    const auto attacksBehind = [&](std::uint32_t main, std::uint32_t beside) {
        player.belongings.teams.cards[team.formation_id] = {team.formation_id, main, {beside}};
        const LocalWorld::Fight fight(player, {.code = kBattle}, [](double, const auto&) {});
        std::vector<float> attacks;
        for (const auto& one : fight.Values())
            attacks.push_back(one.status.physics_attack);
        return attacks;
    };
    const auto sword = attacksBehind(kSword, kHeart), heart = attacksBehind(kHeart, kSword);
    EXPECT_EQ(sword[kTraveller], heart[kTraveller]);
    // Rowan differs by two steps of five per cent, 1.05 * 1.05 = 1.1025, when the sword leads,
    // while the two below gain a single step when the heart does.
    EXPECT_NEAR(sword[kRowan] / heart[kRowan], 1.05 * 1.05, 0.01);
    EXPECT_NEAR(heart[kMirelle] / sword[kMirelle], 1.05, 0.01);
    EXPECT_NEAR(heart[kSable] / sword[kSable], 1.05, 0.01);
}

// With a set of one attribute, grown and refined. The world knows its own tables: in the game it has no others.
TEST_F(FightsTest, EachHeroGetsWhatTheTeamsEditorPromises) {
    using namespace Norwend::Models;
    auto& player = *players.Connected().front();
    const auto& team = player.belongings.teams.formations.front();
    std::vector<std::uint32_t> serials;
    for (const std::uint64_t code : {70'000'000'081, 70'000'000'082, 70'000'000'081, 70'000'000'101, 70'000'000'091}) {
        player.belongings.Give(code);
        // Give puts the new card at the end, so back is the one to grow, and it has to be taken
        // before the next Give. The client's model gets its copy after the changes, or the editor
        // would promise the values of an ungrown card.
        auto& card = player.belongings.inventory.card.cards.back();
        card.level = {.level = 5, .expericence = 1000};
        card.parameter_bonus = 12.5f;
        serials.push_back(card.serial);
        ItemInventoryModel::Get().CardInventoryDic[card.serial] = std::make_shared<CardInventoryInfo>(card);
    }
    const BattleFormationCardInfo deck(team.formation_id, serials[0], {serials.begin() + 1, serials.end()});
    player.belongings.teams.cards[team.formation_id] = deck.ToStruct();
    // Asked for before the client's tables are emptied below, since the editor works with those.
    // TeamGains then has to reach the same numbers without them.
    const auto promised = deck.GetHeroAddParameter();
    // Without these two checks, a deck that adds nothing would pass by comparing zero with zero.
    ASSERT_GT(deck.GetTotalAddParameter().BPAtk, 0u);
    ASSERT_GT(promised.Attack, 0u);

    DatabaseAsset::GetInstance().Clear();
    const LocalWorld::TeamGains gains(player, team);
    EXPECT_EQ(gains.health, static_cast<std::int32_t>(promised.Hp));
    EXPECT_EQ(gains.attack, static_cast<std::int32_t>(promised.Attack));
    // A forged deck, of one card many times.
    player.belongings.teams.cards[team.formation_id].sub_card_serials.assign(100, serials[1]);
    // A hundred copies beside the main card must yield less than the four honest ones, so the same
    // serial may not add up again and again.
    EXPECT_LT(LocalWorld::TeamGains(player, team).attack, gains.attack);
}

// As their arrows in the team's editor say.
TEST_F(FightsTest, ABattleMakesSomeStrongerAndOthersWeaker) {
    constexpr std::uint32_t kCrabQueen = 1005;
    const auto attacksIn = [&](std::uint32_t battleCode) {
        const LocalWorld::Fight fight(*players.Connected().front(), {.code = battleCode}, [](double, const auto&) {});
        std::vector<float> attacks;
        for (const auto& one : fight.Values())
            attacks.push_back(one.status.physics_attack);
        return attacks;
    };
    // Both lists come from the same team, so its own strength cancels out in the quotient. A hero
    // with 100 attack in the usual battle should have 125, 80 or 100 in the other.
    const auto usual = attacksIn(kBattle), there = attacksIn(kCrabQueen);
    constexpr double kRates[] = {1.25, 0.8, 1};  // the Traveller, whoever is of fire, and others
    for (std::size_t hero = 0; hero < std::size(kRates); ++hero)
        EXPECT_NEAR(there[hero] / usual[hero], kRates[hero], 0.01) << hero;
}

TEST_F(FightsTest, AnothersTeamStandsOnTheOtherSide) {
    world.Tell("contest rival");
    ASSERT_TRUE(Until([&] { return battle.battlecode == kBattle; }));
    EXPECT_TRUE(battle.objects.monsters.empty());
    ASSERT_EQ(battle.objects.players.size(), 1u);
    EXPECT_EQ(battle.objects.players[0].playername, "Elowen");
    std::map<std::uint32_t, std::size_t> teams;
    // Rivals are counted under their teamid and everybody else under 0, so a rival on the wrong
    // side would change the map.
    for (const auto& one : battle.objects.characters)
        ++teams[one.baseinformation.ownerid == kRival ? one.baseinformation.teamid : 0];
    EXPECT_EQ(teams, (std::map<std::uint32_t, std::size_t>{{0, 6}, {LocalWorld::Fight::kTheirs, 2}}));

    std::uint32_t own = 0;
    for (const bool isRival : {true, false})  // whom nobody else has use a skill
        for (const auto& one : battle.objects.characters)
            if ((one.baseinformation.ownerid == kRival) == isRival) {
                // After both rounds own is the last of the player's heroes. His skill is asked for
                // last, so when it is heard the rivals' have been dealt with too, and six users
                // mean that none of theirs was obeyed.
                own = one.baseinformation.battleobjectid;
                network->GetSender()->C2A_battle_request_use_skill(own, one.characterinfo.defaultskill, 0, {}, false);
            }
    ASSERT_TRUE(Until([&] { return Contains(users, own); }));
    EXPECT_EQ(users.size(), 6u);
}

TEST_F(FightsTest, WhoIsSentAgainstSomebodyStopsBesideHim) {
    world.Tell("contest raid");
    ASSERT_TRUE(Until([&] { return raid == kRaid; }));
    const auto& hero = battle.objects.characters.at(0).baseinformation;
    const auto& monster = battle.objects.monsters.at(0).baseinformation;
    const vector3_struct there{monster.position.x, 0, monster.position.z};
    battle_move_speed_struct order{.objectid = hero.battleobjectid};
    // The ordered path ends exactly where the monster stands. With the monster named as the
    // target, the last point of each move that the hero is told to make has to stay more than 0.5
    // away from there.
    order.positions = {{hero.position.x, 0, hero.position.z}, there};
    order.subtagetobjectid = monster.battleobjectid;
    network->GetSender()->C2A_battle_move_speed({order});
    ASSERT_TRUE(Until([&] { return !moves.empty(); }));
    for (const auto& move : moves)
        if (move.objectid == hero.battleobjectid)
            EXPECT_GT(std::hypot(move.positions.back().x - there.x, move.positions.back().z - there.z), 0.5f);
}

// Two healers could go on for ever.
TEST_F(FightsTest, WhoHasMoreLeftWinsWhenTimeIsUp) {
    LocalWorld::Player& player = *players.Connected().front();
    const auto& characters = player.belongings.inventory.character.characters;
    for (const bool isWounded : {true, false}) {
        std::vector<std::function<void()>> soon;
        std::function<void()> timeIsUp;
        std::optional<bool> isWon;
        // The limit of 100 seconds lies above the 60 by which the timer below sorts, so the end of
        // the time lands in timeIsUp and what comes sooner in soon.
        LocalWorld::FightPlan plan{.code = kBattle, .rivalId = kRival, .rivals = {characters[0]}, .limit = 100};
        plan.ends = [&](LocalWorld::Player&, const LocalWorld::Fight&, bool won) { isWon = won; };
        // Each hero begins with a single point of health, so his side has less left than the rival
        // even after the blow that he strikes below.
        if (isWounded)
            for (const auto& character : characters)
                plan.heroesLeft[character.serial] = 1;
        LocalWorld::Fight fight(player, plan, [&](double seconds, std::function<void()> action) {
            // The cast to void gives both branches the same type: push_back returns nothing, while
            // the assignment would return the function.
            seconds < 60 ? soon.push_back(action) : void(timeIsUp = action);
        });
        fight.Begin(player);
        soon.clear();  // they only stand there
        const auto hero = fight.HeroesOf(player.id).front();
        fight.UseSkill(player.id, hero.baseinformation.battleobjectid, hero.characterinfo.defaultskill, 0, {});
        // The list is emptied before its actions run, because they may put off others, and adding
        // to a vector while walking through it would break the loop.
        for (const auto& action : std::exchange(soon, {}))
            action();
        ASSERT_TRUE(timeIsUp);
        // isWon is optional, so this asks whether anything has been decided yet. A defeat that
        // came too early would fail here as well as a victory.
        EXPECT_FALSE(isWon);
        timeIsUp();
        EXPECT_EQ(isWon, !isWounded);
    }
}

TEST_F(FightsTest, NobodyBurnsOnAfterTheEnd) {
    struct Fire : LocalWorld::Melee {
        explicit Fire(LocalWorld::Player& player) : Melee(player, [](double, const std::function<void()>&) {}) {
            constexpr std::uint32_t kBurns = 65;
            // A fighter with 100 health who has set himself on fire. With nobody else there, the
            // flames are what can take health from him.
            Fighter& one = fighters_[1] = {.id = 1, .hp = 100, .most = 100, .attack = 50};
            Put(one, kBurns, one);
        }
        std::int32_t HealthAfterARound(bool isDecided) {
            isDecided_ = isDecided;
            Step();
            return fighters_.at(1).hp;
        }
        void OnHit() override {}
    } fire(*players.Connected().front());
    const std::int32_t left = fire.HealthAfterARound(false);
    EXPECT_LT(left, 100);
    // isDecided_ is set before Step, so this round takes place after the end. His health has to
    // stay at what the first round left.
    EXPECT_EQ(fire.HealthAfterARound(true), left);
}

TEST_F(FightsTest, NobodyHealsByHimselfWhileNobodyIsHurt) {
    static constexpr std::uint64_t kMorningDew = 701, kWard = 801, kUsual = 601;
    struct Healer : LocalWorld::Melee {
        explicit Healer(LocalWorld::Player& player) : Melee(player, [](double, const std::function<void()>&) {}) {
            player.aiMode = eunm_battle_ai_mode::use_skill;
        }
        std::uint64_t Choice(std::uint64_t skill, std::int32_t health) {
            // The fighter is made anew for each question, with one active skill beside his usual
            // one, so no earlier choice plays a part. With 100 of 100 health the dew would be
            // wasted and the usual skill is taken; with 60 of 100 it is the dew.
            Fighter& one =
                fighters_[1] = {.id = 1, .owner = players_[0]->id, .hp = health, .most = 100, .skill = kUsual};
            one.record.activeskill = {{.skillcode = skill}};
            return ChooseSkill(one);
        }
        void OnHit() override {}
    } healer(*players.Connected().front());
    EXPECT_EQ(healer.Choice(kMorningDew, 100), kUsual);
    EXPECT_EQ(healer.Choice(kMorningDew, 60), kMorningDew);
    EXPECT_EQ(healer.Choice(kWard, 100), kWard) << "its barriers help at any time";
}

// Whose connection breaks in a battle against a boss comes back to it, with as much time left as he had.
TEST_F(FightsTest, ABossWaitsForWhoIsGone) {
    constexpr double kLimit = 90;
    auto& player = *players.Connected().front();
    LocalWorld::FightPlan plan{.code = kBattle, .limit = kLimit};
    // Tell gets the three messages that show the clock in this kind of battle. The fixture listens
    // to the one that starts it and keeps the end in clockEnd.
    plan.showsClock = [](auto& to, const LocalWorld::FightClock& clock, bool isNew) {
        using To = LocalWorld::FightClock::Sender;
        clock.Tell(to, isNew, &To::A2C_dailyboss_timer_set, &To::A2C_dailyboss_timer_start,
                   &To::A2C_dailyboss_timer_pause);
    };
    plan.returns = [](const auto&) { return battle_player_return_struct{.damage_point = 7}; };
    players.OnFight.Raise(player, plan);
    ASSERT_TRUE(Until([&] { return battle.battlecode == kBattle; }));
    network->GetSender()->C2A_end_battle_initialize(0);
    ASSERT_TRUE(Until([&] { return clockEnd != 0; }));
    const std::uint64_t before = clockEnd;

    battle = {};
    network->DisconnectServer();
    ASSERT_TRUE(Until([&] { return !player.IsConnected(); }));
    Frame();  // in which the world sees it
    // The whole limit passes while he is away. If the clock ran on, the battle would be over
    // before he is back.
    clock.Advance(kLimit);
    players.OnLogin.Raise(player);
    Connect(areaPort);
    network->GetSender()->request_ready(userToken, accessToken, 2);
    ASSERT_TRUE(Hears("ready 0"));
    network->GetSender()->C2A_request_initialize_data(0);
    ASSERT_TRUE(Until([&] { return battle.battlecode == kBattle; }));
    network->GetSender()->C2A_end_battle_initialize(0);
    EXPECT_TRUE(Until([&] { return returned.damage_point == 7; }));
    // The end has to move by at least the time that he was gone: 90 seconds are 90000
    // milliseconds.
    EXPECT_TRUE(Until([&] { return clockEnd >= before + kLimit * 1000; }));
    EXPECT_TRUE(results.empty());
}

// Who is asked for a team by its rules may decline.
TEST_F(FightsTest, ABattleWithRulesTakesTheTeamThatIsMadeForIt) {
    constexpr std::uint32_t kFair = 1105;
    auto& player = *players.Connected().front();
    auto team = player.belongings.teams.formations.front();
    team.slots.resize(2);
    // Declining comes first, while battle is still empty. After an accepted battle its code would
    // stay kFair, and a declined one could not be told from it.
    for (const std::uint32_t goes : {0u, 1u}) {
        rules = 0;
        world.Tell("battle start " + std::to_string(kFair));
        ASSERT_TRUE(Until([&] { return rules != 0; }));
        EXPECT_FALSE(player.isFighting);
        network->GetSender()->C2A_response_battle_team_regulation(goes, team);
        EXPECT_EQ(HappensSoon([&] { return battle.battlecode == kFair; }), goes == 1);
    }
    EXPECT_EQ(battle.objects.characters.size(), 2u);
}

TEST_F(FightsTest, EachHeroFightsOnceWhateverHisClientSays) {
    auto& player = *players.Connected().front();
    const auto& owned = player.belongings.inventory.character.characters;
    battleformation_struct team = player.belongings.teams.formations.front();
    team.slots.clear();
    // slot / 2 gives 0, 1, 1, 2, 2 and so on up to 8 for slot 16, so seven heroes are named twice,
    // and he must own at least nine.
    for (std::uint32_t slot = 1; slot <= 16; ++slot)
        team.slots.push_back({1, slot, owned[slot / 2].serial});
    network->GetSender()->C2A_request_change_battleformation(1, {team});
    ASSERT_TRUE(Hears("teams 0"));
    // Nor does he learn twice while the team is out.
    EXPECT_EQ(std::ranges::count(player.belongings.teams.formations.front().slots, owned[1].serial,
                                 &battleformation_slot_struct::serial),
              1);
    network->GetSender()->C2A_request_change_battleformation(1, {});  // without a team nobody could fight
    ASSERT_TRUE(Hears("teams " + std::to_string(enum_result_state::error_invalid)));
    world.Tell("contest raid");
    ASSERT_TRUE(Until([this] { return raid != 0; }));
    // A multiset keeps a serial that comes twice, and the set made of it below does not, so equal
    // sizes mean that each hero is there once.
    std::multiset<std::uint32_t> ours;
    for (const auto& one : battle.objects.characters)
        if (one.baseinformation.teamid == LocalWorld::Fight::kOurs)
            ours.insert(one.characterinfo.serial);
    EXPECT_EQ(ours.size(), LocalWorld::Fight::kMostOfATeam);
    EXPECT_EQ(std::set(ours.begin(), ours.end()).size(), ours.size());
}

TEST_F(FightsTest, WhoClosesTheGameAboveTheResultsKeepsHisVictoryAndHowHeFights) {
    constexpr std::uint32_t kMoss = 5, kMossling = 31, kMode = eunm_battle_ai_mode::haste_skill;
    auto& player = *players.Connected().front();
    auto& sender = *network->GetSender();
    // The quest has to be in the list when this is called, which is why C2A_request_quest_list is
    // sent first. It is looked up anew each time, for the player of either world.
    const auto countOf = [=](const LocalWorld::Player& one) {
        return std::ranges::find(one.quests, kMoss, &quest_order_struct::code)->param.at(0);
    };
    sender.C2A_request_quest_list(0);
    sender.C2A_block_objecttouch(player.ObjectId(), kMossling, false);
    sender.C2A_battle_response_select_team(1);
    sender.C2A_battle_change_aimode(kMode);
    ASSERT_TRUE(Until([&] { return player.aiMode == kMode; }));
    world.Tell("battle win");
    ASSERT_TRUE(Until([&] { return chest != 0; }));
    EXPECT_EQ(countOf(player), 0u) << "no quest ends above the results";
    player.TellChanges();
    player.Store();

    // A second world reads what was stored, while the first still has its player in memory. From
    // here on, returned is the one who closed the game and player the one who goes on, both from
    // the same account.
    LocalWorld::World tomorrow;
    LocalWorld::Player& returned = tomorrow.game.players.Find(player.id);
    EXPECT_EQ(returned.belongings.flags[LocalWorld::OwnFlags::kInBattle][0], 2) << "he hears of it";
    tomorrow.game.players.OnLogin.Raise(returned);
    LocalWorld::Deeds::Count(tomorrow.game.players, returned);
    EXPECT_GT(countOf(returned), 0u);
    EXPECT_EQ(returned.aiMode, kMode);

    sender.C2A_request_initialize_data(0);  // who goes on has it counted once
    sender.C2A_end_area_initialize(0);
    EXPECT_TRUE(Until([&] { return countOf(player) != 0; }));
    sender.C2A_end_area_initialize(0);
    // A second arrival would show a double count. returned has had the victory counted once, so
    // both numbers must stay equal.
    EXPECT_FALSE(HappensSoon([&] { return countOf(player) != countOf(returned); }));
}

TEST_F(FightsTest, WhoClosesTheGameInABattleReadsThatItIsOver) {
    LocalWorld::Player& player = *players.Connected().front();
    const auto misses = [](LocalWorld::Player& one) {
        return one.belongings.flags[LocalWorld::OwnFlags::kInBattle][0] != 0;
    };
    world.Tell("contest raid");
    ASSERT_TRUE(Until([&] { return misses(player); }));
    player.Store();
    LocalWorld::Player returned(player.id, players.accounts);
    EXPECT_TRUE(misses(returned));
    world.Tell("battle win");
    // After this victory the flag is empty again, whereas the battle of the test before leaves a 2
    // in it for the next login.
    EXPECT_TRUE(Until([&] { return !misses(player); }));

    network->GetSender()->C2A_request_initialize_data(0);
    ASSERT_TRUE(Until([&] { return !player.isFighting; }));
    world.Tell("battle watch");
    ASSERT_TRUE(Until([&] { return player.isFighting; }));
    EXPECT_FALSE(HappensSoon([&] { return misses(player); })) << "it is others' battle";

    for (const auto& [state, news] : {std::pair(1, "You left the game during a battle. It ended without you."),
                                      std::pair(2, "You left right after a victory. All it brought is yours."),
                                      std::pair(3,
                                                "You left the game during a raid. What you did counts: your share "
                                                "is in the menu, under Raid bosses.")}) {
        // Set before the client signs in, because OnAccount copies it into the new account. Its
        // handlers are added below before EnterGame for the same reason.
        missed = state;
        AddClient();
        network->GetReceiver().A2C_field_message.Add(this, &FightsTest::OnMessage);
        network->GetReceiver().L2C_response_create_user_token.Add(this, &FightsTest::OnAccount);
        EnterGame();
        network->GetSender()->C2A_request_initialize_data(0);
        network->GetSender()->C2A_end_area_initialize(0);
        network->GetSender()->C2A_request_battle_team_get_flag(0);
        EXPECT_TRUE(Hears(news)) << heard;
    }
}

TEST_F(FightsTest, WhatIsFoughtForPointsCountsAlsoWhenTheWorldEnds) {
    int counted = 0;
    {
        // The world lives in this block, and its end at the closing brace has to call leaves for a
        // battle that is still going on. counted stands outside, as the callback refers to it
        // until then.
        LocalWorld::World today;
        auto& all = today.game.players;
        all.OnFight.Raise(all.Find(players.Connected().front()->id),
                          {.code = kBattle, .leaves = [&](const auto&, const auto&) { ++counted; }});
        EXPECT_EQ(counted, 0);
    }
    EXPECT_EQ(counted, 1);
}

// It scratches now, as well as it could pinch, and pinches besides.
TEST_F(FightsTest, ABeastOfAnEarlierVersionGetsItsEverydayAttack) {
    constexpr std::uint64_t kCoralCrab = 61'000'000'504, kBetterPinch = 2203, kBetterScratch = 2303;
    LocalWorld::Player& player = *players.Connected().front();
    const auto crabOf = [&](LocalWorld::Player& owner) -> characterinformation_struct& {
        return *std::ranges::find(owner.belongings.inventory.character.characters, kCoralCrab,
                                  &characterinformation_struct::code);
    };
    const auto skills = crabOf(player).activeskill;
    // Puts the account into its earlier state, with the pinch as the everyday attack. After
    // storing and reading it again, the scratch has to be in its place, while the active skills,
    // copied above, stay as they were.
    crabOf(player).defaultskill = kBetterPinch;
    player.Store();
    LocalWorld::Player returned(player.id, players.accounts);
    EXPECT_EQ(crabOf(returned).defaultskill, kBetterScratch);
    EXPECT_EQ(crabOf(returned).activeskill, skills);
}

}  // namespace
