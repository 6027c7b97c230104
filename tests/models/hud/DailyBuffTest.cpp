/*
 * Covers the daily bonus window and the presents that characters give on their days. The server's
 * answers fill DailyBuffModel, which looks up their codes in the master tables of the MasterData
 * alive at that time. What was seen is remembered by date in the config, so it outlives the model.
 */
#include "masterdata/DailyBuffData.h"
#include "models/hud/DailyBuffModel.h"
#include "tests/ServerGame.h"

using namespace Norwend::Models;

class DailyBuffTest : public ServerGame {
public:
    void OnClaim(std::uint32_t character, std::uint32_t reward) { claimed = {character, reward}; }
    // Texts are appended, not replaced, so comparing the whole string also shows that only one
    // present was announced.
    void OnPresent(Ptr<const DailyBuffModel::Buff> buff, const std::vector<StackItemInventoryInfo>& items) {
        given += buff ? buff->DateText.Str() : "no day";
        for (const auto& item : items)
            given += " " + std::to_string(item.ItemCode) + "x" + std::to_string(item.Count);
    }

protected:
    std::pair<std::uint32_t, std::uint32_t> claimed;
    std::string given;
};

TEST_F(DailyBuffTest, ABonusIsNewUntilThePlayerHasLooked) {
    const MasterData data(R"({"DailyBuffTable": [{"Code": 1}, {"Code": 2}]})");
    DailyBuffModel& model = DailyBuffModel::Get();
    server.sender.A2C_response_dailybuff_data(0, {2}, 500);
    EXPECT_TRUE(model.IsShow);
    EXPECT_EQ(model.TodayBuffDataList[0]->Code, 2u);
    model.ChangeShowSate(false);
    // Stores the date 500 as seen. It is all that the next model can know it by, since this one is
    // deleted below.
    model.SaveDateToGameConfig();
    server.sender.A2C_response_dailybuff_data(5, {}, 0);
    EXPECT_TRUE(model.TodayBuffDataList.empty());

    DailyBuffModel::DeleteModel();  // the game is started anew on the same day
    DailyBuffModel& next = DailyBuffModel::Get();
    // The new model must set up its receivers before the server sends again.
    next.OnSetupReceiver();
    server.sender.A2C_response_dailybuff_data(0, {2}, 500);
    EXPECT_EQ(next.TodayBuffDataList.size(), 1u);
    EXPECT_FALSE(next.IsShow);
    // 900 is later than the saved 500, so the window is due again.
    server.sender.A2C_response_dailybuff_data(0, {1}, 900);
    EXPECT_TRUE(next.IsShow);
    server.sender.A2C_response_dailybuff_data(0, {}, 1300);
    EXPECT_FALSE(next.IsShow);  // nobody's day: there is nothing to look at
}

TEST_F(DailyBuffTest, EachCharacterGivesOnePresent) {
    // The rows form a chain: character 7 leads to reward 3, and reward 3 to two of item 70. The
    // text comes from the buff whose DateCharacter is 7.
    const MasterData data(R"({
        "DailyBuffTable": [{"Code": 1, "DateCharacter": 7, "DateText": "Mira's day"}],
        "DailyPresentTable": [{"BaseCharacter": 7, "RewardCode": 3}],
        "QuestRewardTable": {"3": [{"itemCode": 70, "count": 2}]}})");
    DailyBuffModel& model = DailyBuffModel::Get();
    model.OnReceiveGetDailyPresent.Add(this, &DailyBuffTest::OnPresent);
    server.receiver.C2A_request_get_dailypresent.Add(this, &DailyBuffTest::OnClaim);
    server.sender.A2C_response_hasntgotten_dailypresent_characters(0, {7, 8});
    EXPECT_FALSE(model.CheckCanAnniversaryTapEvent(8));  // who has none in the tables
    ASSERT_TRUE(model.CheckCanAnniversaryTapEvent(7));
    model.RequestDailyPresentData(*model.GetDailyPresentData(7));
    EXPECT_EQ(claimed, std::pair(7u, 3u));
    // A first argument other than 0 is a failure, so the present can still be claimed. Only the
    // answer with 0 uses it up and announces it.
    server.sender.A2C_response_get_dailypresent(4, 7, 3);
    EXPECT_TRUE(model.CheckCanAnniversaryTapEvent(7));
    server.sender.A2C_response_get_dailypresent(0, 7, 3);
    EXPECT_FALSE(model.CheckCanAnniversaryTapEvent(7));
    EXPECT_EQ(given, "Mira's day 70x2");
}

TEST_F(DailyBuffTest, RowsEndWithTheirWorld) {
    constexpr std::string_view kFirst =
        R"({"DailyBuffTable": [{"Code": 1, "DateText": "first"}], "DailyPresentTable": [{"BaseCharacter": 7}]})";
    // Code 1 stands second here and first in the other tables, so a row kept by its position would
    // be the wrong one.
    constexpr std::string_view kSecond = R"({"DailyBuffTable": [{"Code": 2}, {"Code": 1, "DateText": "second"}]})";
    DailyBuffModel& model = DailyBuffModel::Get();
    {
        const MasterData data(kFirst);
        server.sender.A2C_response_dailybuff_data(0, {1}, 500);
        server.sender.A2C_response_hasntgotten_dailypresent_characters(0, {7});
        ASSERT_EQ(model.TodayBuffDataList.size(), 1u);
        EXPECT_EQ(model.TodayBuffDataList[0]->DateText, "first");
        EXPECT_TRUE(model.GetDailyPresentData(7));
    }
    const MasterData data(kSecond);
    // The first tables ended with the block above. The model lives on, but must not hand out their
    // rows.
    EXPECT_FALSE(model.GetDailyPresentData(7));
    // Even with an unchanged date the list has to be built again, or it would still show the text
    // of the old row.
    server.sender.A2C_response_dailybuff_data(0, {1}, 500);  // of the same day
    ASSERT_EQ(model.TodayBuffDataList.size(), 1u);
    EXPECT_EQ(model.TodayBuffDataList[0]->DateText, "second");
}
