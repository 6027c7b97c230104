/*
 * Checks three models around events: when a boss comes, how the enemy library adds up kills and
 * rewards, and which finds are kept for the result window. Library data arrives through messages
 * from the simulated server, and later messages change what the model reports, so the order of the
 * steps matters. The rare finds outlive the model object, which the test shows by making a second
 * one.
 */
#include "models/event/EventBossModel.h"
#include "models/inventory/GetRareItemInformationModel.h"
#include "models/library/EventEnemyLibraryModel.h"
#include "protocol/eventenemylibrary_event_detail_struct.h"
#include "tests/ServerGame.h"

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;

namespace {

// Wolves of any rarity, and bears of rarity 4.
constexpr const char* kTables = R"({
    "EventEnemyLibraryTable": {"1": {"eventCode": 1, "enemyList": [
        {"eventCode": 1, "baseCharacterCode": 10, "missionList": [
            {"missionCode": 100, "targetCount": 5, "bitPosition": 0},
            {"missionCode": 101, "targetCount": 12, "bitPosition": 70}]},
        {"eventCode": 1, "baseCharacterCode": 20, "rarity": 4, "missionList": [
            {"missionCode": 102, "targetCount": 1, "bitPosition": 0}]}]}},
    "GameSettings": {"FIELD_GET_RAREITEM_INFORMATION_RARITY": ["4"]},
    "StackedItemTable": {"2000000003": {"id": 2000000003, "rarity": 3}, "2000000004": {"id": 2000000004, "rarity": 4},
                         "2000000005": {"id": 2000000005, "rarity": 5}},
    "PartialData": {"GetRareItemInformationTable": [{"judgeType": 1, "itemCode": 2000000003},
                                                    {"judgeType": 2, "itemCode": 2000000005}]}})";

class GameEventTest : public ServerGame {
public:
    // Public so that the test bodies, which are derived classes, can form a pointer to it.
    void OnExtra() { ++heard; }

protected:
    GameEventTest() : ServerGame(kTables) {}
};

}  // namespace

TEST_F(GameEventTest, EachBossComesAtItsOwnNumberOfEnemies) {
    // Unsorted on purpose. In ascending order 200 is at index 1 of three, so its boss comes when
    // defeated % 3 is 1, at 1 and at 4; the order given here would make it 2 and 5.
    const std::vector<std::uint32_t> triggers{300, 100, 200};
    std::string appears;
    for (std::uint32_t defeated = 0; defeated < 6; ++defeated)
        appears += EventBossModel::IsAppearingBoss(triggers, 200, defeated) ? "yes " : "no ";
    EXPECT_EQ(appears, "no yes no no yes no ");
    // A trigger that isn't in the list has no boss, and an empty list gives no rather than a
    // division by zero.
    EXPECT_FALSE(EventBossModel::IsAppearingBoss(triggers, 150, 0));
    EXPECT_FALSE(EventBossModel::IsAppearingBoss({}, 0, 0));
    // With 250 and 200 in the record nothing remains: the result stops at 0 and doesn't wrap
    // round.
    EXPECT_EQ(EventBossInfo(1, {7, 250, 200, 0}).RemainingCountUntilBossAppear(), 0u);
}

TEST_F(GameEventTest, TheLibraryAddsUpAllRarities) {
    auto& library = EventEnemyLibraryModel::Get();
    library.OnSetupReceiver();
    // Before the server has told anything, the questions are answered with no and 0.
    EXPECT_FALSE(library.IsAchievedMission(1, 10, 0, 0));
    EXPECT_EQ(library.GetAchievedMissionCount(1), 0u);

    // Both rarities have the reward of the first mission: a sum would mark the second one.
    server.sender.A2C_response_eventenemylibrary_information({{1, 0, {{10, 3, 5, 1}, {10, 4, 7, 1}, {20, 3, 9, 0}}}});
    // Rarity 0 asks for the sum over all rarities, 5 + 7 = 12, which just reaches the second
    // mission's target of 12.
    EXPECT_EQ(library.GetEventEnemtLibraryEnemyDetail(1, 10, 0).count, 12u);
    EXPECT_TRUE(library.IsRecievedMissionReward(1, 10, 0, 0));
    EXPECT_FALSE(library.IsRecievedMissionReward(1, 10, 0, 1));
    // Mission 100 is achieved, but its reward has been taken; 101 is achieved and its reward still
    // waits.
    EXPECT_FALSE(library.CanReceiveMissionReward(1, 10, 0, 100));
    EXPECT_TRUE(library.CanReceiveMissionReward(1, 10, 0, 101));
    EXPECT_TRUE(library.IsAchievedEnemyMission(1, 10, 0));
    EXPECT_FALSE(library.IsAchievedAllMission(1));  // no bear of rarity 4 yet
    // Both missions for wolves; the 9 bears don't help, since they have rarity 3.
    EXPECT_EQ(library.GetAchievedMissionCount(1), 2u);
    // Position 70 is kept in bit 70 - 64 = 6, so 1 | 1 << 6 marks both rewards for wolves as
    // taken. With the bear's reward taken too, none is left to receive. The second number, now 1,
    // marks the extra reward.
    server.sender.A2C_response_eventenemylibrary_information({{1, 1, {{10, 3, 12, 1 | 1 << 6}, {20, 4, 1, 1}}}});
    EXPECT_TRUE(library.IsAchievedAllMission(1));
    EXPECT_FALSE(library.CanReceiveMissionRewardEvenOne(1, {}, 0));
    EXPECT_TRUE(library.IsRecievedExtraReward(1));

    library.OnReceiveEventEnemyLibraryExtraReward.Add(this, &GameEventTest::OnExtra);
    // Any result but 0 is a failure; the 5 here must not reach the listeners.
    server.sender.A2C_response_eventenemylibrary_get_extra_reward(1, 5);
    EXPECT_EQ(Heard(), 0);
    server.sender.A2C_response_eventenemylibrary_get_extra_reward(1, 0);
    EXPECT_EQ(Heard(), 1);
}

TEST_F(GameEventTest, OnlyRareSpoilsAreKeptForTheWindow) {
    auto& rare = GetRareItemInformationModel::Get();
    // Nothing has been found yet, so this call opens nothing. The check after the items are added
    // shows that it isn't made up for later.
    rare.CallGetRareItemWindow();
    for (const std::uint64_t code : {2'000'000'003, 2'000'000'004, 2'000'000'005, 2'000'000'006, 2'000'000'004})
        rare.AddItem(code, 2);
    // Five calls leave two entries. Code 2000000004 has just the rarity that the settings ask for,
    // and its two calls add up to 2 + 2 = 4.
    EXPECT_EQ(rare.getItemList.size(), 2u);
    EXPECT_EQ(*rare.getItemList.Find(2'000'000'004), 4u);
    EXPECT_EQ(GetRareItemInformationModel().getItemList.Get(2'000'000'004), 4u);  // after another start
    Wait(0.5f);
    EXPECT_FALSE(IsOpen(WindowIndex::InstanceDungeonResultWindow));
    rare.CallGetRareItemWindow();
    Wait(0.5f);
    EXPECT_TRUE(IsOpen(WindowIndex::InstanceDungeonResultWindow));
    // Showing the window uses up the list, in the stored copy as well, so another start doesn't
    // show the same finds again.
    EXPECT_FALSE(rare.IsGotRareItem() || GetRareItemInformationModel().IsGotRareItem());
    Press("UIInstanceDungeonResultItemCell.OnClickMe");
    Wait(0.5f);
    EXPECT_TRUE(IsOpen(WindowIndex::QuestRewardDetailWindow));
}
