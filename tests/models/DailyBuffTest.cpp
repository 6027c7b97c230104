/*
 * Checks that the daily buff model doesn't hold on to table rows once the master data they came
 * from has been replaced.
 */
#include "models/DailyBuffModel.h"
#include "tests/GameTest.h"
#include "tests/TestServer.h"
#include "tests/masterdata/MasterDataTest.h"

using namespace Norwend::Models;

class DailyBuffTest : public GameTest {
protected:
    TestServer server;
};

TEST_F(DailyBuffTest, RowsEndWithTheirWorld) {
    constexpr std::string_view kFirst =
        R"({"DailyBuffTable": [{"Code": 1, "DateText": "first"}], "DailyPresentTable": [{"BaseCharacter": 7}]})";
    constexpr std::string_view kSecond = R"({"DailyBuffTable": [{"Code": 2}, {"Code": 1, "DateText": "second"}]})";
    DailyBuffModel& model = DailyBuffModel::Get();
    // Without this the model wouldn't hear the answers sent below.
    model.OnSetupReceiver();
    {
        const MasterData data(kFirst);
        server.sender.A2C_response_dailybuff_data(0, {1}, 500);
        server.sender.A2C_response_hasntgotten_dailypresent_characters(0, {7});
        ASSERT_EQ(model.TodayBuffDataList.size(), 1u);
        EXPECT_EQ(model.TodayBuffDataList[0]->DateText, "first");
        EXPECT_TRUE(model.GetDailyPresentData(7));
    }
    // The first data went with its block, so a row kept from it would now dangle. Character 7 was
    // reported, but this data has no present row for it.
    const MasterData data(kSecond);
    EXPECT_FALSE(model.GetDailyPresentData(7));
    // The same answer has to be looked up afresh, not skipped as already known.
    server.sender.A2C_response_dailybuff_data(0, {1}, 500);  // of the same day
    ASSERT_EQ(model.TodayBuffDataList.size(), 1u);
    EXPECT_EQ(model.TodayBuffDataList[0]->DateText, "second");
}
