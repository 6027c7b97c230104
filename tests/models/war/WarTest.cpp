/*
 * Plays a war from the menu through area, decks, battle and results to history and rankings. Calls
 * on the war models lead to requests that the fixture records from server.receiver; server.sender
 * brings the answers, which change the models, open windows or raise events. Wait lets the game
 * run on where a window or a request comes only later. WarHistoryModel and WarRankingModel need
 * OnSetupReceiver before their answers are sent, and both depend on the round set in WarModel.
 */
#include "core/constants/UserFlagKey.h"
#include "field/weather/WeatherManager.h"
#include "models/formation/BattleFormationModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserFlagModel.h"
#include "models/war/WarHistoryModel.h"
#include "models/war/WarModel.h"
#include "models/war/WarRankingModel.h"
#include "protocol/area_data_struct.h"
#include "protocol/enum_response_war_team_confirm.h"
#include "protocol/enum_result_state.h"
#include "protocol/enum_war_battle_log_filter.h"
#include "protocol/enum_war_phase.h"
#include "protocol/enum_war_ranking_type.h"
#include "protocol/enum_war_situation.h"
#include "protocol/war_area_initialize_struct.h"
#include "protocol/war_battle_defense_deck_struct.h"
#include "protocol/war_other_player_result_struct.h"
#include "protocol/war_species_information_struct.h"
#include "protocol/war_time_information_struct.h"
#include "tests/ServerGame.h"
#include "tests/world/InWorld.h"
#include "ui/windows/CommunicationWaiting.h"
#include "world/objects/MobFieldData.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend;
using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;

namespace {

// The numbers come back in the tests: the war flag is bit 2 of entry 4, two decks of six slots
// give 12 characters, and attackCount 5 is the limit until the area names another. The team text
// puts its second argument first, so world and group become "Lions of Home".
constexpr const char* kTables = R"({
    "GameSettings": {"FLAG_CATEGORY_SINARIO": ["1", "0"], "FLAG_SINARIO_CONTENTS_OPEN_WAR": ["4", "2"]},
    "StringTable": {"DIC_WAR_UNOPENED": "Not open yet", "DIC_WAR_DEFENSE_DECK_SV_ERROR": "Not saved",
                    "DIC_WAR_MENU_TEAM_WITH_WORLD": "{1} of {0}", "DIC_WORLD_NAME_2": "Home",
                    "DIC_WAR_MEMBER_LIST_DIALOG_CHARA_UESED": "Has fought"},
    "PartialData": {"WarTable": {"3": {"code": 3, "defenseDeckCount": 2, "attackCount": 5}}}})";

class WarTest : public ServerGame {
public:
    void OnTop() { ++topRequests; }
    void OnDecks(const WarModel::Decks& decks) { sentDecks = decks; }
    void OnConfirm(std::uint32_t result) { confirmed.push_back(result); }
    void OnVisit(std::uint32_t response) { visits.push_back(response); }
    void OnFirstTime() { ++firstTimes; }
    void OnEffect(const WarFieldEffectInfo& effect) { effects.push_back(effect.DefensePlayerId); }
    void OnLog() { ++logRequests; }
    // The first argument is dropped, as the tests compare only round and kind.
    void OnRanking(std::uint32_t, std::uint32_t round, std::uint32_t type) { rankingRequests.push_back({round, type}); }
    void OnRankingShown(const WarRankingModelInfoList& list) { shownRankings.push_back(list.InfoList.size()); }

protected:
    WarTest() : ServerGame(kTables) {
        server.receiver.C2A_request_war_top_information.Add(this, &WarTest::OnTop);
        server.receiver.C2A_request_war_update_defense_deck.Add(this, &WarTest::OnDecks);
        server.receiver.C2A_response_war_team_confirm.Add(this, &WarTest::OnConfirm);
        server.receiver.C2A_response_battle_visit.Add(this, &WarTest::OnVisit);
        server.receiver.C2A_request_war_battle_log.Add(this, &WarTest::OnLog);
        server.receiver.C2A_request_war_ranking.Add(this, &WarTest::OnRanking);
        war.OnFirstTimeNotificationInArea.Add(this, &WarTest::OnFirstTime);
        war.OnUpdateFieldEffectOne.Add(this, &WarTest::OnEffect);
    }
    // Sends the top information for war 3 with what differs between the tests. Of the two species
    // rows, the second, which begins with 2, supplies the expected SpeciesRanking of 3.
    void SendTop(std::uint32_t phase, bool isEntry, bool isChange, const WarModel::Decks& decks) {
        server.sender.A2C_response_war_top_information(3, 4, isEntry, isChange, {{4, 900, 2}, {2, 100, 3}}, {}, {ally},
                                                       {}, phase, decks, 77, {1, 2, 3});
    }
    // The object ID is 100 above the player ID, so that a lookup by the wrong one of the two can't
    // succeed by chance: player 2 is object 102.
    static war_field_enemy_information_struct Enemy(std::uint32_t id, std::uint32_t bp) {
        war_field_enemy_information_struct enemy;
        enemy.defense_player_id = id;
        enemy.objectid = 100 + id;
        enemy.bp = bp;
        return enemy;
    }

    WarModel& war = WarModel::Get();
    const war_group_information_struct ally{8, 2, "Lions", 2, 0, 5, 6};
    int topRequests = 0, firstTimes = 0, logRequests = 0;
    WarModel::Decks sentDecks;
    std::vector<std::uint32_t> confirmed, visits, effects;
    std::vector<std::pair<std::uint32_t, std::uint32_t>> rankingRequests;
    std::vector<std::size_t> shownRankings;
};

}  // namespace

TEST_F(WarTest, TheMenuOpensWithTheNewsOnceTheWarIsOpenToThePlayer) {
    war.RequestWarMenuOpen();
    EXPECT_EQ(topRequests, 0);
    // Entry 4 with bit 2 is what FLAG_SINARIO_CONTENTS_OPEN_WAR names. Before it is set, the
    // request for the menu doesn't reach the server.
    UserFlagModel::GetCategory(UserFlagKey::CategorySnario)->Flags[4] = 1 << 2;
    war.RequestWarMenuOpen();
    EXPECT_EQ(topRequests, 1);
    // Asking isn't enough: the window opens only after the answer has come and the game has run
    // on.
    EXPECT_FALSE(IsOpen(WindowIndex::WarMenuWindow));
    SendTop(enum_war_phase::entry, false, false, {});
    Wait(0.5f);
    EXPECT_TRUE(IsOpen(WindowIndex::WarMenuWindow));
    EXPECT_EQ(war.AllyGroupName, "Lions of Home");
    EXPECT_EQ(war.SpeciesRanking, 3u);
    EXPECT_EQ(war.AttackCountMax, 5u);
    WindowManager::Close(WindowIndex::WarMenuWindow);
    // The same answer without a request for the menu updates the war but must not open the window
    // again.
    SendTop(enum_war_phase::battle, false, false, {});
    Wait(0.5f);
    EXPECT_FALSE(IsOpen(WindowIndex::WarMenuWindow));
}

TEST_F(WarTest, TheAreaKnowsItsPlayersAndTheirEffects) {
    war_area_initialize_struct start;
    start.war_code = 3;
    // By bp the order is 30, 20, 10, so players 2, 3 and 1 rank first, second and third.
    start.field_enemy_info = {Enemy(1, 10), Enemy(2, 30), Enemy(3, 20)};
    // The row begins with the player and ends with whether the effect is on. Player 1 starts with
    // it on.
    start.field_effect = {{1, 0, 5, 0, true}};
    start.round_situation.situation = enum_war_situation::behind;
    start.war_self.battle_count = {2, 7};
    area_data_struct area;
    // The war writes its music into the caller's area, so there must be a block to take it.
    area.blocks.resize(1);
    war.RequestWarRoundStart();
    EXPECT_TRUE(CommunicationWaiting::IsWaiting());
    war.OnInitializeWarArea(start, area);
    EXPECT_FALSE(CommunicationWaiting::IsWaiting());
    war.OnFinishInitializeArea();
    EXPECT_EQ(area.blocks[0].background.musicid, 1742u);
    EXPECT_EQ(war.GetEnemyGroupPlayerByDefenseID(2)->BpRankingWithInGroup, 1);
    EXPECT_EQ(war.GetEnemyGroupPlayerByObjectID(101)->BpRankingWithInGroup, 3);

    // The new player joins those already known, and all ranks are worked out anew: 30, 20, 15, 10
    // puts player 4 third and moves player 1 from third to fourth.
    server.sender.A2C_war_update_field_enemy_information({Enemy(4, 15)});
    EXPECT_EQ(war.GetEnemyGroupPlayerByDefenseID(4)->BpRankingWithInGroup, 3);
    EXPECT_EQ(war.GetEnemyGroupPlayerByDefenseID(1)->BpRankingWithInGroup, 4);

    // Neither row is a change: player 1 keeps his effect, and player 2 had none that could end.
    // Only the next message, which switches off that of player 1, raises the event.
    server.sender.A2C_war_update_field_effect({{1, 0, 5, 0, true}, {2, 0, 5, 0, false}});
    EXPECT_TRUE(effects.empty());
    server.sender.A2C_war_update_field_effect({{1, 0, 5, 0, false}});
    EXPECT_EQ(effects, (std::vector<std::uint32_t>{1}));

    // Initializing again without leaving the war keeps it the same visit, so the first-time notice
    // stays at one.
    war.OnInitializeWarArea(start, area);  // from one part of it to the next
    war.OnFinishInitializeArea();
    EXPECT_EQ(firstTimes, 1);
    // The area gave 2 attacks of at most 7. The top information must not put the table's 5 in
    // place of that 7.
    SendTop(enum_war_phase::battle, true, false, {});  // which doesn't know how often he may still attack
    EXPECT_EQ(std::pair(war.AttackCount, war.AttackCountMax), std::pair(2u, 7u));
    // An area that isn't part of the war ends the war mode, and from then on touching an enemy
    // selects nobody.
    war.OnAreaInitialize();
    EXPECT_FALSE(war.IsNowWarMode());
    auto& self = InWorld<Zoz::SelfPlayerFieldData>();
    auto& touched = InWorld<Zoz::MobFieldData>();
    touched.Info.baseinformatin.objectid = 102;
    war.OnSendBlockObjectTouch(self, touched);
    EXPECT_FALSE(war.BattleEnemyPlayer);
    // Back in the war, the same touch finds object 102 among the enemies and selects player 2.
    war.OnInitializeWarArea(start, area);
    war.OnSendBlockObjectTouch(self, touched);
    EXPECT_EQ(war.BattleEnemyPlayer->DefensePlayerId, 2u);
}

TEST_F(WarTest, DecksAreThoseThatTheServerHasTaken) {
    // A deck consists of six character serials with 0 for an empty slot, then the leader's serial
    // and the formation code.
    const WarModel::Decks decks{{{1, 2, 0, 0, 0, 0}, 1, 9}, {{3, 0, 0, 0, 0, 0}, 3, 9}};
    SendTop(enum_war_phase::entry, true, false, decks);
    EXPECT_TRUE(war.IsCanDefenseTeamEdit());
    // Empty slots are allowed: the second deck counts as filled with a single character. Taking
    // out that one is enough to change the answer below.
    EXPECT_TRUE(WarModel::IsDefenseDeckFilled(war.DefenseTeam));
    EXPECT_EQ(war.GetDefenseTeamCharacterMaxCount(false), 12u);
    war.EditDefenseTeam->FormationTeams[1].FormationSlots[0].Serial = 0;
    EXPECT_FALSE(WarModel::IsDefenseDeckFilled(war.EditDefenseTeam));
    // Even with a team missing from the edited copy, as many decks go out as the war has. The
    // missing one is sent empty, without a leader.
    war.EditDefenseTeam->FormationTeams.pop_back();
    war.RequestEditDefenseTeamDeck();
    EXPECT_EQ(sentDecks, (WarModel::Decks{decks[0], {{0, 0, 0, 0, 0, 0}, 0, 9}}));
    // After a refusal the registered decks are still those from the server, since the edits were
    // made to EditDefenseTeam alone. Empty slots are left out of the serials.
    server.sender.A2C_response_war_update_defense_deck(enum_result_state::error_war_db_error, {});
    EXPECT_EQ(war.GetRegisteredDefenseTeamCharacterSerials(true), (std::vector<std::uint32_t>{1, 2, 3}));
    // Without an entry there is no team at all, and the check for filled decks has to cope with
    // that.
    SendTop(enum_war_phase::battle, false, false, {});
    EXPECT_FALSE(war.DefenseTeam);
    EXPECT_FALSE(WarModel::IsDefenseDeckFilled(war.DefenseTeam));
}

TEST_F(WarTest, DecksThatNoLongerCountBeginAnewWithTheLeader) {
    battleformation_struct team;
    team.formation_id = 1;
    team.formation_code = 5;
    // Leader 7 and formation 5 of this team are what the new decks are built from.
    team.leader_serial = 7;
    BattleFormationModel::Get().BattleFormationInfo =
        std::make_shared<BattleFormation>(0, 1, std::vector<battleformation_struct>{team});
    // The change flag makes the decks in the answer void. The model sends new ones by itself: the
    // first holds only the leader, the second is empty, and both take formation 5 instead of 9.
    SendTop(enum_war_phase::entry, true, true, {{{1, 2, 0, 0, 0, 0}, 1, 9}, {{3, 0, 0, 0, 0, 0}, 3, 9}});
    Wait(1);
    const WarModel::Decks reset{{{7, 0, 0, 0, 0, 0}, 7, 5}, {{0, 0, 0, 0, 0, 0}, 0, 5}};
    EXPECT_EQ(sentDecks, reset);
}

TEST_F(WarTest, WhoHasFoughtStaysBehind) {
    battleformation_struct team;
    team.formation_id = 1;
    // The last number is the serial of the character, 7, which must also be in the inventory
    // below.
    team.slots = {{1, 1, 7}};
    ItemInventoryModel::Get().CharacterInventoryInfoDic[7] = std::make_shared<CharacterInventoryInfo>();
    war.UpdateAttackTeamFormation(std::make_shared<BattleFormation>(0, 1, std::vector<battleformation_struct>{team}));
    war.RequestStartBattle(enum_response_war_team_confirm::single_start);
    EXPECT_EQ(confirmed.size(), 1u);
    war_self_information_struct self;
    self.used_chara_serial = {7};
    server.sender.A2C_war_update_self_information(self);
    // Serial 0 marks an empty slot and must not count as a character that has fought.
    EXPECT_FALSE(war.IsCharacterUsed(0));
    // Character 7 is used by now, so the model holds the start back and the count stays at 1.
    // Cancelling still works and is answered as a visit, not as a confirmation.
    war.RequestStartBattle(enum_response_war_team_confirm::single_start);
    EXPECT_EQ(confirmed.size(), 1u);
    war.RequestStartBattle(enum_response_war_team_confirm::cancel);
    EXPECT_EQ(visits, (std::vector<std::uint32_t>{2}));
}

TEST_F(WarTest, TheSeasonsResultWaitsForThatOfTheRound) {
    // The season's result arrives first but has to wait; its window opens only once that of the
    // round has been closed.
    server.sender.A2C_response_war_season_result({}, ally, ally, 5, {});
    server.sender.A2C_response_war_round_result(ally, ally, 5, {});  // which doesn't hide the season's
    Wait(0.5f);
    EXPECT_TRUE(IsOpen(WindowIndex::WarRoundResultWindow));
    EXPECT_FALSE(IsOpen(WindowIndex::WarSeasonResultWindow));
    WindowManager::Close(WindowIndex::WarRoundResultWindow);
    Wait(0.5f);
    EXPECT_TRUE(IsOpen(WindowIndex::WarSeasonResultWindow));
}

TEST_F(WarTest, HistoriesAreAskedForAgainOnlyWhenTheyAreOld) {
    auto& history = WarHistoryModel::Get();
    history.OnSetupReceiver();
    war.Round = 4;
    const auto ask = [&] { history.Request(enum_war_battle_log_filter::defenders, 4); };
    ask();
    server.sender.A2C_response_war_battle_log(enum_war_battle_log_filter::defenders, 3, 4, 1, {}, {}, {});
    // The answer just received is still fresh, so this second call sends nothing. After the clock
    // has moved on by 61 the same call asks again.
    ask();
    EXPECT_EQ(logRequests, 1);
    EXPECT_EQ(history.GetHistory().Result, 1u);
    clock.Advance(61);
    ask();
    EXPECT_EQ(logRequests, 2);
}

TEST_F(WarTest, ARankingIsKeptUnderTheKindThatWasAskedFor) {
    auto& ranking = WarRankingModel::Get();
    ranking.OnSetupReceiver();
    ranking.OnCompleteRcvRankingData.Add(this, &WarTest::OnRankingShown);
    war.Round = 5;
    // During round 5 the ranking of round 4 is asked for. Answers don't name their kind, so they
    // are matched to the requests in the order of asking.
    ranking.RequestRanking(enum_war_ranking_type::all);
    ranking.RequestRanking(enum_war_ranking_type::guild);
    EXPECT_EQ(rankingRequests, (std::vector<std::pair<std::uint32_t, std::uint32_t>>{{4, 0}, {4, 5}}));
    war_ranking_struct first, second;
    first.ranking = 1;
    second.ranking = 2;
    // Belongs to the first request, for all. It is kept without being shown and sorted by rank, as
    // the later look at InfoList[0] proves.
    server.sender.A2C_response_war_ranking({second, first});
    EXPECT_TRUE(shownRankings.empty());  // the player looks at guilds by now
    server.sender.A2C_response_war_ranking({first});
    EXPECT_EQ(shownRankings, (std::vector<std::size_t>{1}));
    ranking.RequestRanking(enum_war_ranking_type::all);
    EXPECT_EQ(rankingRequests.size(), 2u);
    EXPECT_EQ(ranking.GetRanking().InfoList[0].ranking, 1u);
    // A new round makes the kept ranking outdated, so the same kind is asked for again.
    war.Round = 6;
    ranking.RequestRanking();
    EXPECT_EQ(rankingRequests.size(), 3u);
    // An empty answer isn't kept as a result, or the next call would send no request.
    server.sender.A2C_response_war_ranking({});  // still being counted
    ranking.RequestRanking();
    EXPECT_EQ(rankingRequests.size(), 4u);
    war.Round = 7;
    ranking.RequestRanking();
    // Answers the request made in round 6, so its row must not appear as the ranking wanted in
    // round 7.
    server.sender.A2C_response_war_ranking({first});  // of the round before
    EXPECT_TRUE(ranking.GetRanking().InfoList.empty());
}
