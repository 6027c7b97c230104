/*
 * Plays whole war seasons against a test server through the client's own requests, and checks both
 * what the server answers and, in places, the state it keeps. The handlers of the fixture copy the
 * latest message of their kind into fields, which the tests then compare. A typical path is to
 * sign up with a defence team, advance the war by world commands, enter the war area, touch a
 * guard, send a hero and win by command. The order counts: teams are accepted only before the war
 * begins, and a guard's id is known only once the area has arrived.
 */
#include <numeric>

#include "GameServersTest.h"
#include "localworld/Fight.h"
#include "localworld/Strength.h"
#include "localworld/War.h"
#include "protocol/area_data_struct.h"
#include "protocol/battle_initialize_base_struct.h"
#include "protocol/battle_join_info_struct.h"
#include "protocol/battle_self_playerinformation_struct.h"
#include "protocol/enum_feed_status.h"
#include "protocol/enum_guild_auth_level.h"
#include "protocol/enum_response_war_team_confirm.h"
#include "protocol/enum_result_state.h"
#include "protocol/enum_war_battle_log_filter.h"
#include "protocol/enum_war_phase.h"
#include "protocol/enum_war_ranking_type.h"
#include "protocol/enum_war_round_result_type.h"
#include "protocol/feed_struct.h"
#include "protocol/war_area_initialize_struct.h"
#include "protocol/war_battle_defense_deck_struct.h"
#include "protocol/war_battle_log_struct.h"
#include "protocol/war_enemy_detail_struct.h"
#include "protocol/war_group_member_struct.h"
#include "protocol/war_ranking_struct.h"
#include "protocol/war_species_information_struct.h"
#include "protocol/war_time_information_struct.h"
#include "tests/masterdata/MasterDataTest.h"

using namespace Norwend::Network::mission_protocol;

namespace {

// Fields hold what was told last, so a test has to ask again before it reads something that may
// have changed since, such as phase or war.
class WarsTest : public GameServersTest {
public:
    using Groups = std::vector<war_group_information_struct>;
    using Characters = std::vector<war_character_struct>;
    using Decks = std::vector<war_battle_defense_deck_struct>;
    using Feeds = std::vector<feed_struct>;
    // Also the answer to a war start that comes too early, which is why tests can read phase right
    // after such a request.
    void OnTop(std::uint32_t, std::uint32_t told, std::uint32_t isEntered, std::uint32_t,
               const std::vector<war_species_information_struct>&, const war_time_information_struct& toldTimes,
               const Groups&, const Groups&, std::uint32_t toldPhase, const Decks&, std::uint64_t,
               const war_player_record_struct& toldRecord) {
        round = told;
        isSignedUp = isEntered != 0;
        times = toldTimes;
        phase = toldPhase;
        record = toldRecord;
        ++answers;
    }
    void OnDecks(std::uint32_t result, const Decks& told) {
        lastResult = result;
        decks = told;
        ++answers;
    }
    void OnWar(const field_menu_struct&, const area_data_struct& there, const field_self_playerinformation_struct&,
               const std::vector<field_another_playerinformation_struct>&, const gametime_struct&,
               const war_area_initialize_struct& told) {
        area = there;
        war = told;
        ++answers;
    }
    void OnEnemy(const war_enemy_detail_struct& told) {
        enemy = told;
        ++answers;
    }
    void OnBattle(const battle_initialize_base_struct& told) {
        battle = told;
        ++battles;
        ++answers;
    }
    // Adds up over the whole test instead of replacing, and doesn't count as an answer.
    void OnCalled(const std::vector<battle_characterinformation_struct>& told) { called += told.size(); }
    void OnLog(std::uint32_t, std::uint32_t, std::uint32_t, std::uint32_t result, const war_group_information_struct&,
               const war_group_information_struct&, const std::vector<war_battle_log_struct>& told) {
        outcome = result;
        logs = told;
        ++answers;
    }
    void OnRanking(const std::vector<war_ranking_struct>& told) {
        ranking = told;
        ++answers;
    }
    void OnMembers(const std::vector<war_group_member_struct>& told) {
        members = told;
        ++answers;
    }
    void OnTeams(const war_deck_detail_struct& told) {
        shown = told;
        ++answers;
    }
    // Keeps numbers only: those of the beaten team who were dead before the battle, and those who
    // died in it. For a team of three with one dead beforehand that is 1 and 2.
    void OnWon(const Characters& before, const Characters& dead) {
        fallenBefore = before.size();
        fallen = dead.size();
        ++answers;
    }
    // Updates without a new feed leave the remembered id alone, so it still names the last one
    // created. This isn't counted as an answer either.
    void OnNews(const Feeds&, const Feeds& created) {
        if (!created.empty())
            news = created.front().feed_base.id;
    }
    void OnNoEnigma() { ++answers; }
    void OnSeasonResult(const std::vector<war_species_information_struct>&, const war_group_information_struct& ours) {
        seasonScore = ours.score;
        ++answers;
    }

protected:
    // The handlers are added after EnterGame, so what is dispatched while entering doesn't reach
    // them.
    WarsTest() {
        EnterGame();
        auto& receiver = network->GetReceiver();
        receiver.A2C_response_war_top_information.Add(this, &WarsTest::OnTop);
        receiver.A2C_response_war_update_defense_deck.Add(this, &WarsTest::OnDecks);
        receiver.A2C_war_area_initialize.Add(this, &WarsTest::OnWar);
        receiver.A2C_request_war_team_confirm.Add(this, &WarsTest::OnEnemy);
        receiver.A2C_war_battle_initialize.Add(this, &WarsTest::OnBattle);
        receiver.A2C_battle_pop_character.Add(this, &WarsTest::OnCalled);
        receiver.A2C_response_war_battle_log.Add(this, &WarsTest::OnLog);
        receiver.A2C_response_war_ranking.Add(this, &WarsTest::OnRanking);
        receiver.A2C_response_war_group_member.Add(this, &WarsTest::OnMembers);
        receiver.A2C_response_war_defense_deck_information.Add(this, &WarsTest::OnTeams);
        receiver.A2C_war_battle_result_win.Add(this, &WarsTest::OnWon);
        receiver.A2C_update_feed.Add(this, &WarsTest::OnNews);
        receiver.A2C_response_error_enigma_start.Add(this, &WarsTest::OnNoEnigma);
        receiver.A2C_response_war_season_result.Add(this, &WarsTest::OnSeasonResult);
    }
    void AskTop() {
        Ask([](auto& client) { client.C2A_request_war_top_information(0); });
    }
    // By default one team: heroes 1, 2 and 3, led by 1.
    void SignUp(const Decks& wanted = {{{1, 2, 3}, 1, kFormation}}) {
        Ask([&](auto& client) { client.C2A_request_war_update_defense_deck(wanted); });
    }
    // One command ends one phase. From entry, one step closes the sign-up, two lead into the first
    // round, seven to the time without a war, and eight to the entry of the next season.
    void GoOn(int phases) {
        while (phases-- > 0)
            world.Tell("war next");
    }
    // Signing up has to come first, as teams are refused once the phase has moved on.
    void EnterWar() {
        SignUp();
        GoOn(2);
        Ask([](auto& client) { client.C2A_request_war_start(0); });
    }
    // Read from the area told last, so EnterWar or ComeBack must have filled it; at() throws if
    // there is no guard.
    std::uint32_t FirstGuard() const { return war.field_enemy_info.at(0).objectid; }
    void TouchGuard() {
        Ask([&](auto& client) { client.C2A_block_objecttouch(0, FirstGuard(), false); });
    }
    // Sends a team of a single hero without waiting for an answer, so that a test can also check
    // that no battle follows.
    void Send(std::uint32_t hero) {
        battleformation_struct team;
        team.formation_code = kFormation;
        team.slots = {{1, 1, hero}};
        network->GetSender()->C2A_response_war_team_confirm(enum_response_war_team_confirm::single_start, team);
    }
    // The guard is touched first, and the team is sent only after the answer to that. The second
    // Ask is then answered by the start of the battle.
    void Fight(std::uint32_t hero) {
        TouchGuard();
        Ask([&](auto&) { Send(hero); });
    }
    void Win() {
        Ask([this](auto&) { world.Tell("battle win"); });
    }
    // Fetches the area anew after a battle, which replaces war and with it the guards' counts and
    // the list of used heroes.
    void ComeBack() {
        Ask([](auto& client) { client.C2A_request_initialize_data(0); });
    }

    static constexpr std::uint64_t kFormation = 100101;
    static constexpr std::uint32_t kOurs = 100, kTheirs = 200;  // groups
    const MasterData data{kSampleWorld};
    // lastResult starts at 99, so that a check for 0 can't pass before an answer has come.
    std::uint32_t round = 0, phase = 0, lastResult = 99, outcome = 0, news = 0;
    std::size_t fallenBefore = 0, fallen = 0, called = 0;
    int battles = 0;
    bool isSignedUp = false;
    std::uint64_t seasonScore = 0;
    war_time_information_struct times;
    war_player_record_struct record;
    std::vector<war_battle_log_struct> logs;
    Decks decks;
    std::vector<war_ranking_struct> ranking;
    std::vector<war_group_member_struct> members;
    area_data_struct area;
    war_area_initialize_struct war;
    war_enemy_detail_struct enemy;
    war_deck_detail_struct shown;
    battle_initialize_base_struct battle;
};

}  // namespace

TEST_F(WarsTest, TeamsAreChangedOnlyUntilTheWarBegins) {
    Ask([](auto& client) { client.C2A_request_war_start(0); });  // too early: he hears how the war stands
    EXPECT_EQ(phase, std::uint32_t{enum_war_phase::entry});
    EXPECT_FALSE(isSignedUp);
    SignUp();
    EXPECT_EQ(lastResult, 0u);
    GoOn(1);
    SignUp();
    EXPECT_EQ(lastResult, std::uint32_t{enum_result_state::error_war_not_season});
}

TEST_F(WarsTest, OnlyOnesOwnHeroesDefendAndEachOfThemOnce) {
    constexpr std::uint32_t kNobody = 4'000'000'000;
    // Seven places, of which six are kept. Hero 1 already stands in the first team and becomes 0
    // here, and the 3 in the seventh place is cut off.
    const std::vector<std::uint32_t> tooMany{2, 1, 0, 0, 0, 0, 3};
    // Bad entries don't fail the request: the result is still 0. The first team's second 1 is a
    // repetition and kNobody isn't his, so it becomes 1, 0, 0 without a leader. The third team is
    // dropped.
    SignUp({{{1, 1, kNobody}, kNobody, kFormation}, {tooMany, 2, kFormation}, {{3, 0, 0}, 3, kFormation}});
    EXPECT_EQ(lastResult, 0u);
    ASSERT_EQ(decks.size(), 2u);  // as many as the war allows
    EXPECT_EQ(decks[0].character_serial, (std::vector<std::uint32_t>{1, 0, 0}));
    EXPECT_EQ(decks[0].leader_serial, 0u);
    EXPECT_EQ(decks[1].character_serial, (std::vector<std::uint32_t>{2, 0, 0, 0, 0, 0}));
}

TEST_F(WarsTest, WhoeverSignsUpFightsTheGuardsOfTheOtherSide) {
    EnterWar();
    ASSERT_EQ(area.blocks.at(0).block_avatar_objects.size(), 2u);
    Fight(1);
    EXPECT_EQ(enemy.objectid, FirstGuard());
    constexpr std::uint32_t kHesper = 26;  // as she is in the guilds of this world
    EXPECT_EQ(enemy.deck_detail.characters.at(0).level, kHesper);
    constexpr double kAtHome = 1.5, kHealth = 1000;  // how many times as much of it the window promises them
    const double level = players.Connected().at(0)->belongings.FindCharacter(1)->level.level;
    // Only the rivals are measured. The bound is 1.5 * 1000 times their health factor, so a factor
    // of 2 would demand at least 3000.
    for (const auto& one : battle.objects.characters)
        if (one.baseinformation.teamid == LocalWorld::Fight::kTheirs)
            EXPECT_GE(one.baseinformation.maxhp,
                      kAtHome * kHealth * LocalWorld::Strength::OfRivals(kHesper, level).health);
    Win();
    EXPECT_EQ(fallen, 3u);
    ComeBack();  // to the war, which remembers it
    // The first team's three have fallen, and the three of the second team are left.
    EXPECT_EQ(war.field_enemy_info.at(0).chara_count_info.live_count, 3u);
    EXPECT_EQ(war.war_self.used_chara_serial, (std::vector<std::uint32_t>{1}));
    EXPECT_EQ(war.war_self.battle_count.count, 1u);
    AskTop();
    EXPECT_EQ(record.win_count, 1u);

    using Type = enum_war_ranking_type;
    Ask([](auto& client) { client.C2A_request_war_ranking(1, 1, Type::human, 2); });
    ASSERT_EQ(ranking.size(), 2u);
    EXPECT_EQ(ranking[0].ranking, 1u);
    EXPECT_EQ(ranking[0].species, 1u);
    EXPECT_GE(ranking[0].score, ranking[1].score);
    // Rows of guilds carry a guild's name and no account, hence the 0 below.
    Ask([](auto& client) { client.C2A_request_war_ranking(1, 1, Type::guild, 10); });
    ASSERT_FALSE(ranking.empty());
    EXPECT_FALSE(ranking[0].guild_name.empty());
    EXPECT_EQ(ranking[0].account_id, 0u);

    // Five steps after the two of EnterWar make seven, which ends the season but doesn't open the
    // next.
    GoOn(5);
    AskTop();
    EXPECT_EQ(phase, std::uint32_t{enum_war_phase::non_holding});
    Ask([](auto& client) {  // the first round still is as it ended
        client.C2A_request_war_battle_log(enum_war_battle_log_filter::attackers, 1);
    });
    // The same round has one result for attacks and another for defence, so the filter decides
    // which one is told.
    EXPECT_EQ(outcome, std::uint32_t{enum_war_round_result_type::win});
    Ask([](auto& client) { client.C2A_request_war_battle_log(enum_war_battle_log_filter::defenders, 1); });
    EXPECT_EQ(outcome, std::uint32_t{enum_war_round_result_type::lose});
}

TEST_F(WarsTest, EverybodyOfOurSideShowsHisTeams) {
    EnterWar();
    Ask([](auto& client) { client.C2A_request_war_group_member(kOurs); });
    ASSERT_EQ(members.size(), 3u);
    for (const auto& member : members) {
        Ask([&](auto& client) { client.C2A_request_war_defense_deck_information(member.defense_player_id); });
        ASSERT_EQ(shown.characters.size(), 3u);
        EXPECT_EQ(shown.characters[0].level, member.account_info.account_level);
        EXPECT_GT(member.bp, 0u);
        // The strength shown for a member must be the sum of the parts shown with his team, or the
        // two windows would contradict each other.
        EXPECT_EQ(std::accumulate(shown.bp.begin(), shown.bp.end(), 0u), member.bp);
    }
}

TEST_F(WarsTest, WhoHasFoughtRestsForTheRound) {
    EnterWar();
    Fight(1);
    Win();
    ComeBack();
    TouchGuard();
    Send(1);
    // The first battle is already counted, so only a second one would make this true. Hero 2 is
    // let in afterwards, which shows that it is the hero who rests and not the player.
    EXPECT_FALSE(HappensSoon([this] { return battles > 1; }));
    Fight(2);
    EXPECT_EQ(battles, 2);
}

TEST_F(WarsTest, AGuardsTeamsAreBeatenOneAfterTheOther) {
    EnterWar();
    // Written straight into the server's season: one hero of the first guard's first team is dead
    // before anyone fights here. The assignment replaces the whole list.
    players.war->Season().fallen = {LocalWorld::kWarGuards[0].SerialAt(0, 1)};
    Fight(1);
    Win();
    EXPECT_EQ(fallenBefore, 1u);
    EXPECT_EQ(fallen, 2u);
    ComeBack();
    Fight(2);
    Win();
    EXPECT_EQ(fallenBefore, 0u);
    EXPECT_EQ(fallen, 3u);
    Ask([](auto& client) { client.C2A_request_war_battle_log(enum_war_battle_log_filter::attackers, 1); });
    // Entries 0 and 1 are the allies', so the two battles of this test are 2 and 3, in the order
    // they were fought.
    ASSERT_EQ(logs.size(), 4u);  // the allies have attacked before
    EXPECT_EQ(logs[2].defender_deck_id, 1u);
    EXPECT_EQ(logs[2].defender.already_dead.size(), 1u);
    EXPECT_EQ(logs[3].defender_deck_id, 2u);
    Ask([](auto& client) { client.C2A_request_war_group_member(kTheirs); });
    // Both losses are the battles above; the win can't come from them, as the guard lost both.
    EXPECT_EQ(members.at(0).record.win_count, 1u);
    EXPECT_EQ(members.at(0).record.lose_count, 2u);
}

TEST_F(WarsTest, WhomAHeroHasCalledIsNobodyOfHisTeam) {
    constexpr std::uint64_t kCaller = 60000000703, kCall = 1901;
    EnterWar();
    const auto& heroes = players.Connected().at(0)->belongings.inventory.character.characters;
    const auto caller = std::ranges::find(heroes, kCaller, &characterinformation_struct::code);
    ASSERT_NE(caller, heroes.end());
    Fight(caller->serial);
    network->GetSender()->C2A_end_battle_initialize(0);
    const auto hero = std::ranges::find(battle.objects.characters, caller->serial,
                                        [](const auto& one) { return one.characterinfo.serial; });
    ASSERT_NE(hero, battle.objects.characters.end());
    // The skill is requested again after each second of the clock until someone called has
    // appeared.
    EXPECT_TRUE(Until([&] {
        clock.Advance(1);
        network->GetSender()->C2A_battle_request_use_skill(hero->baseinformation.battleobjectid, kCall, 0, {}, true);
        return called > 0;
    }));
    Win();
    Ask([](auto& client) { client.C2A_request_war_battle_log(enum_war_battle_log_filter::attackers, 1); });
    const auto& attacker = logs.back().attacker;
    // Send puts one hero in the team, so living and dead together make 1. Had the called one been
    // logged as a member, it would be 2.
    EXPECT_EQ(attacker.live.size() + attacker.dead.size(), 1u);
}

TEST_F(WarsTest, ASeasonEndsWhenItWasSaidTo) {
    SignUp();
    AskTop();
    const auto end = static_cast<double>(times.season_end_time);
    // The announced end was copied before the loop, since AskTop overwrites times. The limit of 20
    // phases lets a season that never ends fail instead of running on.
    for (int phases = 0; phase != enum_war_phase::non_holding && phases < 20; ++phases) {
        // Times are in milliseconds and the clock advances in seconds: 90'000 left means an
        // advance of 90. The difference is made signed, so that an end already past is raised to 0
        // and the clock never goes back.
        const auto left = static_cast<std::int64_t>(times.round_end_time - LocalWorld::Now());
        clock.Advance(static_cast<double>(std::max<std::int64_t>(left, 0)) / 1000);
        AskTop();
    }
    constexpr double kMinute = 60'000;
    EXPECT_NEAR(static_cast<double>(LocalWorld::Now()), end, kMinute);
}

TEST_F(WarsTest, ABattleThatOutlastsItsRoundChangesNothingInTheNext) {
    EnterWar();
    Fight(1);
    // The first step ends the round in which the battle began, the second opens the next one.
    GoOn(2);
    Win();
    Ask([](auto& client) { client.C2A_request_war_group_member(kTheirs); });
    // All guards alive means that the late win has killed nobody in the new round; the record
    // below must stay at 0 as well.
    const auto& guard = members.at(0).chara_count_info;
    EXPECT_EQ(guard.live_count, guard.total_count);
    AskTop();
    EXPECT_EQ(record.win_count, 0u);
}

TEST_F(WarsTest, WhoeverIsGoneWhenTheRoundEndsIsntThereWhenHeReturns) {
    EnterWar();
    // Taken while he is connected, because the test goes on reading the server's player after he
    // has left.
    const LocalWorld::Player& player = *players.Connected().at(0);
    network->DisconnectServer();
    // The round may end only once the server has noticed that he is gone; otherwise this would
    // test a player who is still there.
    EXPECT_TRUE(Until([&] { return !player.IsConnected(); }));
    GoOn(1);
    EXPECT_TRUE(HappensSoon([&] {
        clock.Advance(1);
        return !player.isInWar;
    }));
}

TEST_F(WarsTest, NobodyIsInTheWarAndInAnEnigmaAtOnce) {
    EnterWar();
    LocalWorld::Player& player = *players.Connected().at(0);
    // He gets a guild, so that the lack of one can't be the reason why the enigma is refused.
    players.guilds.Enter(players.guilds.All().begin()->second, player.id, enum_guild_auth_level::rank1);
    Ask([](auto& client) { client.C2A_request_enigma_start(1); });
    EXPECT_EQ(player.enigma, 0u);
    // Now the other way round, with the state set by hand: he is in an enigma and asks for the
    // war, which must leave him outside.
    player.isInWar = false;
    player.enigma = 1;
    Ask([](auto& client) { client.C2A_request_war_start(0); });
    EXPECT_FALSE(player.isInWar);
}

TEST_F(WarsTest, HowASeasonHasEndedIsTheSameForWhoeverReadsItInTheNext) {
    SignUp();
    // A full turn of eight steps, so the result is read while the next season already takes
    // entries.
    GoOn(8);
    AskTop();
    EXPECT_EQ(phase, std::uint32_t{enum_war_phase::entry});
    // Selecting the feed created last brings the season's result. Its score must still be the old
    // season's, though the sign-up checked below hasn't carried over.
    Ask([this](auto& client) { client.C2A_select_feed(news, enum_feed_status::deleted); });
    EXPECT_GT(seasonScore, 0u);
    AskTop();
    EXPECT_FALSE(isSignedUp);
}
