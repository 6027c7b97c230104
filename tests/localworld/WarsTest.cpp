#include "GameServersTest.h"
#include "localworld/Fight.h"
#include "localworld/Strength.h"
#include "protocol/area_data_struct.h"
#include "protocol/battle_initialize_base_struct.h"
#include "protocol/battle_join_info_struct.h"
#include "protocol/battle_self_playerinformation_struct.h"
#include "protocol/enum_response_war_team_confirm.h"
#include "protocol/enum_result_state.h"
#include "protocol/enum_war_battle_log_filter.h"
#include "protocol/enum_war_phase.h"
#include "protocol/enum_war_ranking_type.h"
#include "protocol/enum_war_round_result_type.h"
#include "protocol/war_area_initialize_struct.h"
#include "protocol/war_battle_defense_deck_struct.h"
#include "protocol/war_battle_log_struct.h"
#include "protocol/war_enemy_detail_struct.h"
#include "protocol/war_ranking_struct.h"
#include "protocol/war_species_information_struct.h"
#include "protocol/war_time_information_struct.h"
#include "tests/masterdata/MasterDataTest.h"

using namespace Norwend::Network::mission_protocol;

namespace {

class WarsTest : public GameServersTest {
public:
    using Groups = std::vector<war_group_information_struct>;
    using Characters = std::vector<war_character_struct>;
    void OnTop(std::uint32_t, std::uint32_t told, std::uint32_t, std::uint32_t,
               const std::vector<war_species_information_struct>&, const war_time_information_struct&, const Groups&,
               const Groups&, std::uint32_t toldPhase, const std::vector<war_battle_defense_deck_struct>&,
               std::uint64_t, const war_player_record_struct& toldRecord) {
        round = told;
        phase = toldPhase;
        record = toldRecord;
        ++answers;
    }
    void OnDecks(std::uint32_t result) {
        lastResult = result;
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
        ++answers;
    }
    void OnLog(std::uint32_t, std::uint32_t, std::uint32_t, std::uint32_t result) {
        outcome = result;
        ++answers;
    }
    void OnRanking(const std::vector<war_ranking_struct>& told) {
        ranking = told;
        ++answers;
    }
    void OnWon(const Characters&, const Characters& dead) {
        fallen = dead.size();
        ++answers;
    }

protected:
    WarsTest() {
        EnterGame();
        auto& receiver = network->GetReceiver();
        receiver.A2C_response_war_top_information.Add(this, &WarsTest::OnTop);
        receiver.A2C_response_war_update_defense_deck.Add(this, &WarsTest::OnDecks);
        receiver.A2C_war_area_initialize.Add(this, &WarsTest::OnWar);
        receiver.A2C_request_war_team_confirm.Add(this, &WarsTest::OnEnemy);
        receiver.A2C_war_battle_initialize.Add(this, &WarsTest::OnBattle);
        receiver.A2C_response_war_battle_log.Add(this, &WarsTest::OnLog);
        receiver.A2C_response_war_ranking.Add(this, &WarsTest::OnRanking);
        receiver.A2C_war_battle_result_win.Add(this, &WarsTest::OnWon);
    }
    void AskTop() {
        Ask([](auto& client) { client.C2A_request_war_top_information(0); });
    }

    const MasterData data{kSampleWorld};
    std::uint32_t round = 0, phase = 0, lastResult = 99, outcome = 0;
    std::size_t fallen = 0;
    war_player_record_struct record;
    std::vector<war_ranking_struct> ranking;
    area_data_struct area;
    war_area_initialize_struct war;
    war_enemy_detail_struct enemy;
    battle_initialize_base_struct battle;
};

}  // namespace

TEST_F(WarsTest, WhoeverSignsUpFightsTheGuardsOfTheOtherSide) {
    const std::vector<war_battle_defense_deck_struct> decks{{{1, 2, 3}, 1, 100101}};
    Ask([](auto& client) { client.C2A_request_war_start(0); });  // too early: he hears how the war stands
    EXPECT_EQ(phase, std::uint32_t{enum_war_phase::entry});
    Ask([&](auto& client) { client.C2A_request_war_update_defense_deck(decks); });
    EXPECT_EQ(lastResult, 0u);
    world.Tell("war next");
    Ask([&](auto& client) { client.C2A_request_war_update_defense_deck(decks); });
    EXPECT_EQ(lastResult, std::uint32_t{enum_result_state::error_war_not_season});
    world.Tell("war next");
    Ask([](auto& client) { client.C2A_request_war_start(0); });
    ASSERT_EQ(area.blocks.at(0).block_avatar_objects.size(), 2u);
    const std::uint32_t guard = war.field_enemy_info.at(0).objectid;
    Ask([&](auto& client) { client.C2A_block_objecttouch(0, guard, false); });
    EXPECT_EQ(enemy.objectid, guard);
    constexpr std::uint32_t kHesper = 26;  // as she is in the guilds of this world
    EXPECT_EQ(enemy.deck_detail.characters.at(0).level, kHesper);

    battleformation_struct team;
    team.formation_code = 100101;
    team.slots = {{1, 1, 1}};
    using Answer = enum_response_war_team_confirm;
    Ask([&](auto& client) { client.C2A_response_war_team_confirm(Answer::single_start, team); });
    constexpr double kAtHome = 1.5, kHealth = 1000;  // how many times as much of it the window promises them
    const double level = players.Connected().at(0)->belongings.FindCharacter(1)->level.level;
    for (const auto& one : battle.objects.characters)
        if (one.baseinformation.teamid == LocalWorld::Fight::kTheirs)
            EXPECT_GE(one.baseinformation.maxhp,
                      kAtHome * kHealth * LocalWorld::Strength::OfRivals(kHesper, level).health);
    Ask([this](auto&) { world.Tell("battle win"); });
    EXPECT_EQ(fallen, 3u);
    Ask([](auto& client) { client.C2A_request_initialize_data(0); });  // back in the war, which remembers it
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
    Ask([](auto& client) { client.C2A_request_war_ranking(1, 1, Type::guild, 10); });
    ASSERT_FALSE(ranking.empty());
    EXPECT_FALSE(ranking[0].guild_name.empty());
    EXPECT_EQ(ranking[0].account_id, 0u);
    for (int phases = 0; phases < 5; ++phases)
        world.Tell("war next");
    AskTop();
    EXPECT_EQ(phase, std::uint32_t{enum_war_phase::non_holding});
    Ask([](auto& client) {  // the first round still is as it ended
        client.C2A_request_war_battle_log(enum_war_battle_log_filter::attackers, 1);
    });
    EXPECT_EQ(outcome, std::uint32_t{enum_war_round_result_type::win});
    Ask([](auto& client) { client.C2A_request_war_battle_log(enum_war_battle_log_filter::defenders, 1); });
    EXPECT_EQ(outcome, std::uint32_t{enum_war_round_result_type::lose});
}
