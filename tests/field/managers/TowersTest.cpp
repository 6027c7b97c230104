/*
 * Tests what TowerManager knows of the player's tower, its floors, its gates and the rankings. The
 * state comes from server answers, which Look sends, and is fitted to the tables before it stands
 * in Current. Three events report to one handler, which collects their texts in the order of the
 * answers. Opening the select window is a request that waits for its answer; an answer that nobody
 * waits for opens nothing.
 */
#include "field/managers/TowerManager.h"
#include "masterdata/TowerFloorData.h"
#include "models/login/UserFlagModel.h"
#include "tests/ServerGame.h"
#include "ui/windows/CommunicationWaiting.h"

using namespace Norwend::Zoz;
using namespace Norwend::Network::mission_protocol;

namespace {

// Tower 1 has floors 9 and 10 and can't be repeated; tower 2 has floors 1 and 2 and can. In row 4
// the arrays go by position: tower 1 has zeros, which stand for no gate, while tower 2 has flag 8
// with bit 1 for the gate and bit 2 for its effect.
constexpr const char* kTables = R"({
  "TowerTable": [{"code": 1}, {"code": 2, "isRepeatable": true}],
  "TowerFloorTable": [{"towerCode": 1, "floor": 9}, {"towerCode": 1, "floor": 10},
                      {"towerCode": 2, "floor": 1}, {"towerCode": 2, "floor": 2}],
  "TowerScheduleTable": [{"towerCode": 2, "eventType": 1, "beginAt": 1900000000, "endAt": 1900001000}],
  "GameSettings": {"FLAG_CATEGORY_CLIENTSETTING": ["6"]},
  "StringTable": {"DIC_TOWERMENU_ERROR_LIMIT": "Nobody may go", "DIC_TOWERMENU_ERROR_UNKNOWN": "Unknown"},
  "PartialData3": {"TowerSelectTable": [
    {"id": 4, "towerCodeArray": [1, 2], "releaseFlagIndex": [0, 8], "releaseFlagBitcount": [0, 1],
     "releaseEffectFlagIndex": [0, 8], "releaseEffectFlagBitcount": [0, 2]}]}
})";

class TowersTest : public ServerGame {
protected:
    TowersTest() : ServerGame(kTables) {
        TowerManager::SetInstance(Shared<TowerManager>::Make());
        towers = TowerManager::GetInstance();
        towers->InitializeManager();
        for (auto* event : {&towers->OnCompleteRcvTowerPlayerData, &towers->OnTowerReset, &towers->OnTowerSkipFloor})
            event->Add(this, &TowersTest::OnAnswer);
    }
    void OnAnswer(std::uint32_t, const std::string& text) { answers.push_back(text); }
    void Look(const tower_playerdata_struct& state) { server.sender.A2C_response_tower_playerdata(0, state); }

    Ref<TowerManager> towers;
    std::vector<std::string> answers;
};

}  // namespace

TEST_F(TowersTest, TheStateFollowsTheServerAndTheTables) {
    towers->RequestTowerPlayerData(1);
    EXPECT_TRUE(CommunicationWaiting::IsWaiting());
    Look({.towercode = 1, .event_type = 1, .floor = 9, .enemyhprate = {1, 0.5f}, .characters = {{5, 40}}});
    EXPECT_FALSE(CommunicationWaiting::IsWaiting());
    EXPECT_EQ(towers->GetCurrentFloorData()->floor, 9u);
    EXPECT_EQ(towers->GetTowerCharacterData(5)->HpRate, 40);
    EXPECT_FALSE(towers->GetTowerCharacterData(6));

    // The top floor is cleared, so the state moves one past it: 10 + 1 = 11. The table has no
    // floor 11, hence there is no floor data, and the enemy hp of the beaten floor is dropped.
    Look({.towercode = 1, .event_type = 1, .floor = 10, .enemyhprate = {1}, .clear_top_floor = true});
    EXPECT_EQ(towers->Current->FloorCode, 11u);
    EXPECT_TRUE(towers->IsAllCleared() && towers->Current->EnemyHpRateList.empty() && !towers->GetCurrentFloorData());

    server.sender.A2C_response_tower_reset(76, 1, {});  // refused: the tower stays
    EXPECT_EQ(towers->Current->FloorCode, 11u);
    // Tower 99 is in no table. The state goes over to tower 2, which the schedule holds for event
    // type 1, and begins with floor 0 instead of taking over the 7.
    Look({.towercode = 99, .event_type = 1, .highest_floor = 7, .floor = 7});  // which is gone
    EXPECT_TRUE(towers->Current->TowerCode == 2 && towers->Current->FloorCode == 0 && !towers->GetCurrentFloorData());
    // Unlike the refused reset above, a failed request for the state clears it.
    server.sender.A2C_response_tower_playerdata(80, {});
    EXPECT_FALSE(towers->Current);
    // One text for each of the five answers; of the results sent here, only 76 has words of its
    // own.
    EXPECT_EQ(answers, (std::vector<std::string>{"Unknown", "Unknown", "Nobody may go", "Unknown", "Unknown"}));
}

TEST_F(TowersTest, AnotherFloorCanBeChosenWhereFloorsRepeat) {
    towers->SetSelectedFloor(2);  // of no tower
    Look({.towercode = 1, .event_type = 1, .floor = 9});
    // Floors of tower 1 don't repeat, so the choice is ignored and the server's 9 stays.
    towers->SetSelectedFloor(10);
    EXPECT_EQ(towers->SelectedFloor(), 9u);
    Look({.towercode = 2, .event_type = 0, .floor = 1});
    // Tower 2 allows the choice, and the floor data follow it although the server said 1.
    towers->SetSelectedFloor(2);
    EXPECT_EQ(towers->GetCurrentFloorData()->floor, 2u);
    Look({.towercode = 2, .event_type = 0, .floor = 2});
    towers->SetSelectedFloor(2);
    // A new state overrides the choice: 2 was chosen, the server now says 1, and 1 is selected.
    Look({.towercode = 2, .event_type = 0, .floor = 1});
    EXPECT_EQ(towers->SelectedFloor(), 1u);
    // Floor 3 is one past the last, as when both are cleared. After the reset to floor 1 the
    // earlier choice of 2 must not survive.
    Look({.towercode = 2, .event_type = 0, .floor = 3});
    towers->SetSelectedFloor(2);
    server.sender.A2C_response_tower_reset(0, 0, {.towercode = 2, .event_type = 0, .floor = 1});
    EXPECT_EQ(towers->SelectedFloor(), 1u);  // the second one would be refused
}

TEST_F(TowersTest, AGateOpensOnceWithItsEffect) {
    EXPECT_TRUE(TowerManager::IsReleased(4, 1));  // it has none
    // Three ways to be closed: the flag isn't set, tower 3 isn't in row 4, and there is no row 5.
    EXPECT_FALSE(TowerManager::IsReleased(4, 2) || TowerManager::IsReleased(4, 3) || TowerManager::IsReleased(5, 1));
    // 4 is bit 2 alone, so the effect may be played while the gate's own bit 1 is still missing.
    // SendReleaseEffectEnd opens the gate, after which the effect isn't offered again.
    server.sender.A2C_request_flag(6, {{8, 4}});
    EXPECT_TRUE(TowerManager::CanPlayReleaseEffect(4, 2));
    TowerManager::SendReleaseEffectEnd(4, 2);
    EXPECT_TRUE(TowerManager::IsReleased(4, 2));
    EXPECT_FALSE(TowerManager::CanPlayReleaseEffect(4, 2));

    // A tower is noted once and keeps the place of its first entry: 2, 1, 2 gives 2, 1.
    TowerManager::AddCheckedTowerList(2);
    TowerManager::AddCheckedTowerList(1);
    TowerManager::AddCheckedTowerList(2);
    EXPECT_EQ(TowerManager::GetCheckedTowerList(), (std::vector<std::uint32_t>{2, 1}));

    TowerManager::Schedules schedules = {{.tower_code = 7}, {.tower_code = 2}};
    // Before a row is asked for, nothing is filtered. Once row 4 is, only its towers 1 and 2 pass,
    // so 7 drops out.
    towers->ExtractionSelectedData(schedules);
    EXPECT_EQ(schedules.size(), 2u);
    towers->RequestOpenTowerSelectWindow(4);
    towers->ExtractionSelectedData(schedules);
    ASSERT_EQ(schedules.size(), 1u);
    // The answer uses up the request, which is why the same answer right after it opens nothing.
    server.sender.A2C_response_tower_open_in_session(schedules);
    EXPECT_FALSE(CommunicationWaiting::IsWaiting());
    EXPECT_TRUE(HasShown(WindowIndex::TowerSelectWindow));
    server.sender.A2C_response_tower_open_in_session(schedules);  // nobody has asked
    EXPECT_FALSE(HasShown(WindowIndex::TowerSelectWindow));
    towers->RequestOpenTowerSelectWindow(4);
    // Losing the connection drops the request, so a later answer must not open the window.
    NetworkManager::GetInstance()->OnDisconnectedActionServer.Raise("Lost");
    server.sender.A2C_response_tower_open_in_session(schedules);  // somebody else has
    EXPECT_FALSE(HasShown(WindowIndex::TowerSelectWindow));
}

TEST_F(TowersTest, RankingsAreSortedAndKeepApart) {
    // The first number picks the list: 2 fills the friends' and leaves the list of all empty. Rows
    // are sorted by rank.
    server.sender.A2C_response_tower_user_ranking(2, {{.rank = 3, .name = "Ash"}, {.rank = 1, .name = "Bo"}});
    EXPECT_TRUE(towers->AllTowerRankingInventoryList.empty());
    EXPECT_EQ(towers->FriendTowerRankingInventoryList[0].Name, "Bo");
    server.sender.A2C_response_tower_user_ranking(3, {{.rank = 5}});
    EXPECT_EQ(towers->OwnRank(TowerManager::RankingType::User), 5u);
    // An empty own ranking means no rank and has to overwrite the 5 from before.
    server.sender.A2C_response_tower_user_ranking(3, {});
    EXPECT_EQ(towers->OwnRank(TowerManager::RankingType::User), 0u);
    // For a guild, total_score becomes Point, id and name are taken from guildinfo, and Name stays
    // empty as the row brings none.
    server.sender.A2C_response_tower_guild_ranking(1, {{.rank = 1, .total_score = 9, .guildinfo = {4, "Oak", 2}}});
    const auto& guild = towers->GuildTowerRankingInventoryList[0];
    EXPECT_TRUE(guild.Name.empty() && guild.Point == 9 && guild.GuildId == 4 && guild.GuildName == "Oak");
}
