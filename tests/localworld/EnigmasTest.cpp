/*
 * Follows a guild through a season of enigmas: its members start one, fell its monsters, earn
 * score and treasure, and are paid at the end. Most deeds are raised directly on the server's
 * player, without a fight, and the client then hears of changed orders and bosses or asks for the
 * top page. Handlers keep the latest answer in shared members, so a value is only as new as the
 * last message that brought it. A second fixture measures real fights to see what effects an
 * enigma has on them.
 */
#include "GameServersTest.h"
#include "localworld/Clock.h"
#include "localworld/Deeds.h"
#include "localworld/WorldTables.h"
#include "models/Listeners.h"
#include "protocol/area_data_struct.h"
#include "protocol/battle_condition_notify_struct.h"
#include "protocol/battle_damage_struct.h"
#include "protocol/battle_move_struct.h"
#include "protocol/enigma_area_initialize_struct.h"
#include "protocol/enigma_history_struct.h"
#include "protocol/enigma_score_information_struct.h"
#include "protocol/enigma_status_information_struct.h"
#include "protocol/enigma_treasure_information_struct.h"
#include "protocol/enigma_world_result_information_struct.h"
#include "protocol/enum_enigma_order_state.h"
#include "protocol/enum_guild_auth_level.h"
#include "protocol/enum_result_state.h"
#include "protocol/eunm_battle_ai_mode.h"
#include "protocol/quest_clear_type.h"
#include "tests/masterdata/MasterDataTest.h"

using namespace Norwend::Network::mission_protocol;

namespace {

constexpr std::uint32_t kMossling = 610'000'001, kFox = 610'000'002, kCrab = 610'000'003;

class EnigmasTest : public GameServersTest {
public:
    using Statuses = std::vector<enigma_status_information_struct>;
    using Treasures = std::vector<enigma_treasure_information_struct>;
    void OnTop(std::uint32_t, const Statuses& told, const enigma_time_information_struct&,
               const enigma_score_information_struct& score, const Treasures& chests) {
        statuses = told;
        standing = score;
        // The page of results overwrites the score and the treasures as well, so these belong to
        // whichever page was asked for last.
        treasures = chests;
        ++answers;
    }
    // Shared by starting and skipping. The reason stays until the next refusal, so an old one can
    // still be read after a success.
    void OnRefused(std::uint32_t result) {
        refusal = result;
        ++answers;
    }
    void OnEnigma(const field_menu_struct&, const area_data_struct& there, const field_self_playerinformation_struct&,
                  const std::vector<field_another_playerinformation_struct>&, const gametime_struct&,
                  const enigma_area_initialize_struct& told) {
        // Both ways of entering an area write here, so a test can see that he went into an enigma
        // and that he came out again.
        area = there.code;
        enigma = told;
        ++answers;
    }
    void OnArea(const field_menu_struct&, const area_data_struct& there) {
        area = there.code;
        ++answers;
    }
    // Orders and bosses also change unasked. They replace their part of what was told on entering
    // and leave `answers` alone, so they do not pass for the answer to a request.
    void OnOrders(const std::vector<enigma_order_struct>& told) { enigma.order = told; }
    void OnBosses(const std::vector<enigma_boss_information_struct>& told) { enigma.boss_info = told; }
    void OnClear(std::uint64_t time) { closes = time; }
    void OnResult(std::uint32_t, const enigma_world_result_information_struct& told,
                  const enigma_score_information_struct& score, const Treasures& chests) {
        destroyed = told.destroy_enigma_count;
        standing = score;
        treasures = chests;
        ++answers;
    }
    void OnHistory(const std::vector<enigma_history_struct>& told) {
        history.clear();
        for (const auto& entry : told)
            history.push_back(entry.index);
        ++answers;
    }

protected:
    // The game is entered first because the top page is asked for here and the player is then
    // looked up among those connected.
    EnigmasTest() {
        EnterGame();
        auto& receiver = network->GetReceiver();
        receiver.A2C_response_enigma_top_information.Add(this, &EnigmasTest::OnTop);
        receiver.A2C_response_error_enigma_start.Add(this, &EnigmasTest::OnRefused);
        receiver.A2C_response_error_enigma_skip.Add(this, &EnigmasTest::OnRefused);
        receiver.A2C_enigma_area_initialize.Add(this, &EnigmasTest::OnEnigma);
        receiver.A2C_area_initialize.Add(this, &EnigmasTest::OnArea);
        receiver.A2C_enigma_update_order.Add(this, &EnigmasTest::OnOrders);
        receiver.A2C_enigma_update_boss_information.Add(this, &EnigmasTest::OnBosses);
        receiver.A2C_notify_enigma_clear.Add(this, &EnigmasTest::OnClear);
        receiver.A2C_response_enigma_result_information.Add(this, &EnigmasTest::OnResult);
        receiver.A2C_response_enigma_history_information.Add(this, &EnigmasTest::OnHistory);
        AskTop();
        player = players.Connected().at(0);
    }
    void AskTop() {
        Ask([](auto& sender) { sender.C2A_request_enigma_top_information(0); });
    }
    // Either answer will do, the refusal or the new area, as both raise `answers`.
    void Start(std::uint32_t code) {
        Ask([=](auto& sender) { sender.C2A_request_enigma_start(code); });
    }
    // Reports felled monsters as a fight would, straight to whoever listens for deeds, so nothing
    // has to be fought.
    void Fell(std::uint64_t kind, std::uint32_t count) {
        players.OnDeed.Raise(*player, quest_clear_type::destory_enemy, kind, count);
    }
    // An enigma is refused to a player without a guild, so most tests begin with this.
    void FoundGuild() {
        players.guilds.Enter(players.guilds.Found("Teapot"), player->id, enum_guild_auth_level::master);
    }

    LocalWorld::Player* player = nullptr;
    Statuses statuses;
    enigma_score_information_struct standing;
    Treasures treasures;
    enigma_area_initialize_struct enigma;
    std::vector<std::uint32_t> history;
    std::uint32_t area = 0, refusal = 0, destroyed = 0;
    std::uint64_t closes = 0;
};

}  // namespace

TEST_F(EnigmasTest, AGuildClearsOneAfterTheOther) {
    Start(1);
    EXPECT_EQ(refusal, std::uint32_t{enum_result_state::error_invalid});  // alone
    FoundGuild();
    Start(1);
    EXPECT_EQ(area, 321u);
    EXPECT_EQ(enigma.boss_info.size(), 3u);
    ASSERT_EQ(enigma.order.size(), 3u);

    // One short of the four that are asked for: the order counts 3 but stays merely accepted. The
    // fourth achieves it.
    Fell(kMossling, 3);
    EXPECT_TRUE(Until([&] { return enigma.order[0].now_count == 3; }));
    EXPECT_EQ(enigma.order[0].state, std::uint32_t{enum_enigma_order_state::accepted});
    Fell(kMossling, 1);
    EXPECT_TRUE(Until([&] { return enigma.order[0].state == std::uint32_t{enum_enigma_order_state::achieved}; }));

    Fell(kCrab, 9);  // more than there are
    EXPECT_TRUE(Until([&] { return closes != 0; }));
    // The surplus must leave the boss at exactly 0.
    EXPECT_EQ(enigma.boss_info[2].now_hp, 0u);
    Ask([](auto& sender) { sender.C2A_request_enigma_exit_area(0); });
    EXPECT_EQ(area, 101u);

    AskTop();
    ASSERT_EQ(statuses.size(), 3u);
    // Clearing the first opens the second, and the third has to wait for its turn.
    EXPECT_TRUE(statuses[0].closed);
    EXPECT_TRUE(statuses[1].can_attack);
    EXPECT_FALSE(statuses[2].can_attack);
    EXPECT_EQ(standing.rank, 1u);
    Start(1);
    // Refused again, but now for another reason than at the beginning, when he had no guild.
    EXPECT_EQ(refusal, std::uint32_t{enum_result_state::error_enigma_already_closed});
}

TEST_F(EnigmasTest, SomeHeroesEarnMore) {
    constexpr std::uint32_t kForAMossling = 40;
    FoundGuild();
    Start(1);
    // Gives what one Mossling earns with this team, as a difference, because the score keeps
    // growing. The page is asked for before and after, as `standing` changes only with an answer.
    const auto earnsWith = [&](std::vector<battleformation_slot_struct> team) {
        player->enigmaTeam.formations = {{.slots = std::move(team)}};
        AskTop();
        const std::uint32_t before = standing.score;
        Fell(kMossling, 1);
        AskTop();
        return standing.score - before;
    };
    const auto& owned = player->belongings.inventory.character.characters;  // the Traveller, Rowan and Mirelle first
    EXPECT_EQ(earnsWith({{1, 1, owned[2].serial}}), kForAMossling);
    // 40 * 12 / 10 is 48. The multiplication has to come first, as 12 / 10 alone would be 1 in
    // whole numbers.
    EXPECT_EQ(earnsWith({{1, 1, owned[0].serial}, {1, 2, owned[1].serial}}), kForAMossling * 12 / 10);
}

TEST_F(EnigmasTest, AFightCountsAlsoForWhoClosesTheGameAboveItsResults) {
    FoundGuild();
    Start(1);
    // Notes a deed where the player is at that moment and counts it only after he is in the field,
    // as happens to somebody who closes the game before he has seen his results.
    const auto fightAndComeBack = [&] {
        LocalWorld::Deeds::Note(*player, quest_clear_type::destory_enemy, kMossling);
        player->enigma = 0;  // he begins in the field
        LocalWorld::Deeds::Count(players, *player);
    };
    fightAndComeBack();
    fightAndComeBack();  // this one was in the field, too
    Start(1);
    // Two deeds, but one counts: the first was noted in the enigma, the second when he had already
    // left it. He starts again because the orders are told on entering.
    EXPECT_EQ(enigma.order.at(0).now_count, 1u);
}

TEST_F(EnigmasTest, APartyEndsAtTheDoorOnlyForWhoIsLetIn) {
    network->GetSender()->C2A_request_create_party("Us", 74, 0, 0);
    Start(1);
    EXPECT_EQ(refusal, std::uint32_t{enum_result_state::error_invalid});
    // A refusal must cost him nothing: he keeps his party until he really enters.
    EXPECT_NE(player->party, 0u);
    FoundGuild();
    Start(1);
    EXPECT_EQ(player->party, 0u);
}

TEST_F(EnigmasTest, WhoHasGoneOnToTheNextStaysThereWhenTheClearedOneCloses) {
    FoundGuild();
    Start(1);
    Fell(kCrab, 9);
    // He leaves before the cleared one closes and is in the second when its time comes.
    Ask([](auto& sender) { sender.C2A_request_enigma_exit_area(0); });
    Start(2);
    ASSERT_EQ(player->enigma, 2u);
    clock.Advance(65);
    // Nothing should happen, so the test watches for a while whether he is moved out of the second
    // one.
    EXPECT_FALSE(HappensSoon([&] { return player->enigma != 2; }));
}

TEST_F(EnigmasTest, TheSeasonsEndPaysAndBeginsAnew) {
    constexpr std::uint64_t kCrystal = 14'000'000'003;
    FoundGuild();
    Start(1);
    Fell(kCrab, 4);
    // Kept in a constant of its own, since later pages overwrite `standing`.
    const std::uint32_t score = [&] {
        AskTop();
        return standing.score;
    }();
    const std::uint32_t before = player->belongings.CountOf(kCrystal);
    world.Tell("enigma end");
    EXPECT_TRUE(Until([&] { return area == 101; }));
    EXPECT_GT(player->belongings.CountOf(kCrystal), before);
    EXPECT_TRUE(players.enigmaResults.contains(player->id));
    {
        // A second world beside the first, which must find the results in what was stored. The
        // login is raised by hand because nobody connects to it, and the block ends it before the
        // test goes on.
        LocalWorld::World tomorrow;
        auto& back = tomorrow.game.players;
        back.OnLogin.Raise(back.Find(player->id));
        EXPECT_TRUE(back.enigmaResults.contains(player->id));
    }
    Ask([](auto& sender) { sender.C2A_request_enigma_result_information(0); });
    EXPECT_EQ(standing.score, score);
    EXPECT_EQ(destroyed, 1u);
    EXPECT_EQ(treasures.size(), 1u);
    // Results are shown once: they were still waiting before he asked, and asking has taken them
    // away.
    EXPECT_FALSE(players.enigmaResults.contains(player->id));
    AskTop();
    // The new season starts at 0, while the page of results still had the old score.
    EXPECT_EQ(standing.score, 0u);
    EXPECT_FALSE(statuses[0].closed);
}

TEST_F(EnigmasTest, TheSeasonEndsByItselfAndHeroesHaveRested) {
    FoundGuild();
    Start(1);
    Fell(kCrab, 4);
    // Somebody has to be tired beforehand, or the empty list at the end would show nothing.
    player->enigmaTeam.characters = {{7, 1, 3, 1, 3}};
    // Set to the very moment at which the season ends. No command helps here, unlike in the test
    // before.
    clock.Set(DateTime::FromUnixMilliseconds(static_cast<std::int64_t>(LocalWorld::EndOfSeason())));
    EXPECT_TRUE(Until([&] { return players.enigmaResults.contains(player->id); }));
    EXPECT_TRUE(player->enigmaTeam.characters.empty());
}

TEST_F(EnigmasTest, ThePastComesInPages) {
    FoundGuild();
    Start(1);
    // One at a time, so that each makes an entry of its own, 1 to 5.
    for (int i = 0; i < 5; ++i)
        Fell(kFox, 1);
    // Asks for so many entries before and after a given one. Account 0 stands for the whole guild,
    // and start 0 for the newest end.
    const auto ask = [&](std::uint32_t account, std::uint32_t start, std::uint32_t before, std::uint32_t after) {
        Ask([=](auto& sender) { sender.C2A_request_enigma_history_information(1, account, start, before, after); });
        return history;
    };
    using Entries = std::vector<std::uint32_t>;
    EXPECT_EQ(ask(0, 0, 2, 0), (Entries{5, 6}));  // the last one is a task that was done
    // Two entries after number 2, which is not among them itself.
    EXPECT_EQ(ask(0, 2, 0, 2), (Entries{3, 4}));
    // Asking for nine when there are fewer gives what there is. Entry 6 is missing because it
    // belongs to no single member.
    EXPECT_EQ(ask(player->id, 0, 9, 0), (Entries{1, 2, 3, 4, 5}));
    EXPECT_EQ(ask(99, 0, 9, 0), Entries());
}

TEST_F(EnigmasTest, OnlyWhoLeadsSkipsAnEnigma) {
    auto& guild = players.guilds.Found("Teapot");
    players.guilds.Enter(guild, player->id, enum_guild_auth_level::rank1);
    Ask([](auto& sender) { sender.C2A_request_skip_enigma(1); });
    EXPECT_EQ(refusal, std::uint32_t{enum_result_state::error_enigma_skip_permission});
    // Changed directly in the guild, so the same player may now do what was just refused to him.
    guild.Find(player->id)->authlevel = enum_guild_auth_level::master;
    network->GetSender()->C2A_request_skip_enigma(1);
    // A skip that is granted brings no answer that this test listens for. The page asked for
    // behind it does, and shows the effect.
    AskTop();
    EXPECT_TRUE(statuses[0].is_skiped);
    EXPECT_TRUE(statuses[1].can_attack);
}

namespace {

// What the first hero of a fight does there.
class EnigmaFightsTest : public EnigmasTest {
public:
    void OnMoves(const std::vector<battle_move_struct>& told) {
        for (const auto& move : told)
            if (move.objectid == kHero && !pace) {
                const auto &from = move.positions.front(), &to = move.positions.back();
                // The distance on the ground divided by the time that is left for it. That time is
                // measured when the message arrives, so the delay on the way shifts it a little.
                pace = std::hypot(to.x - from.x, to.z - from.z) / static_cast<float>(move.time - LocalWorld::Now());
            }
    }
    void OnDamages(const std::vector<battle_damage_struct>& told) {
        for (const auto& damage : told)
            if (damage.fromobjectid == kHero && !blow)
                blow = static_cast<float>(damage.damage.value);
    }
    void OnConditions(const std::vector<battle_condition_notify_struct>& told) {
        for (const auto& one : told)
            if (one.objectid == kHero)
                for (const auto& condition : one.update_conditions)
                    lasts = static_cast<float>(condition.expired_at - condition.started_at);
    }

protected:
    EnigmaFightsTest() {
        auto& receiver = network->GetReceiver();
        receiver.A2C_battle_move_notfiy.Add(this, &EnigmaFightsTest::OnMoves);
        receiver.A2C_battle_damage.Add(this, &EnigmaFightsTest::OnDamages);
        receiver.A2C_battle_update_condition.Add(this, &EnigmaFightsTest::OnConditions);
        // Without skills the first blow is a plain one in each fight, and blows can be compared.
        player->aiMode = eunm_battle_ai_mode::no_skill;
        GoToTheField();
    }
    void GoToTheField() {  // out of a fight, too
        Ask([](auto& sender) { sender.C2A_request_initialize_data(0); });
    }
    // Measures one fight and leaves it. The condition is given only after pace and blow are known,
    // so it cannot influence them.
    void Fight() {
        constexpr const char *kFoxes = "battle start 1002", *kQuick = "battle condition 51";
        // The handlers take a new value only while the old one is 0, so without this the second
        // fight would repeat the numbers of the first.
        pace = blow = lasts = 0;
        world.Tell(kFoxes);
        ASSERT_TRUE(Until([&] { return player->isFighting; }));
        // The client has to report that it is ready before the hero's moves and blows are waited
        // for.
        network->GetSender()->C2A_end_battle_initialize(0);
        ASSERT_TRUE(Until([&] { return pace && blow; }));
        world.Tell(kQuick);
        ASSERT_TRUE(Until([&] { return lasts != 0; }));
        GoToTheField();
    }
    static constexpr std::uint32_t kHero = 100;
    float pace = 0, blow = 0, lasts = 0;
};

}  // namespace

TEST_F(EnigmaFightsTest, TheyHaveTheEffectsThatItsPageTells) {
    Fight();
    // Taken outside any enigma, as the measure for the fights that follow.
    const float usualPace = pace, usualBlow = blow, usualTime = lasts;
    FoundGuild();
    Start(1);
    Fell(kMossling, 8);
    Fight();
    EXPECT_NEAR(pace / usualPace, 1.1, 0.02);
    // The usual blow is divided by the new one, as blows grow weaker here: 120 would become 100.
    EXPECT_NEAR(usualBlow / blow, 1.2, 0.02);  // Barnacles
    // Much stricter than for the pace, as no delay of the network is in it.
    EXPECT_NEAR(lasts / usualTime, 0.9, 0.001);
    Fell(kFox, 6);
    Fight();
    // Felling the foxes ends what weakened the blows, so the hero strikes exactly as hard as
    // outside.
    EXPECT_EQ(blow, usualBlow);
}
