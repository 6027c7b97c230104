/*
 * These tests check which promotions come up when a scene fades in or out, in what order, and what
 * is remembered of them. Each gives its own PromotionTable, starts a fade and reads a transcript
 * in one string: a flag set on the server adds its index and bit, and the end of the whole run
 * adds "end ". Comparing that string checks the order, the omissions and the end at once. Tests
 * with pictures also wait and press, since such a promotion holds up those behind it.
 */
#include "core/settings/NorwendPlayerPrefs.h"
#include "masterdata/PromotionConditionData.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserFlagModel.h"
#include "models/promotion/PromotionModel.h"
#include "tests/ServerGame.h"
#include "ui/features/promotion/PromotionDirector.h"
#include "ui/features/promotion/PromotionWindow.h"

using namespace Norwend;
using Models::PromotionModel;

class PromotionTest : public ServerGame {
protected:
    PromotionTest() {
        SetTime(1'717'200'000'000);  // a day of June
        server.receiver.C2A_request_setbitflag.Add(this, &PromotionTest::OnSeen);
    }
    // The category is left out. Index 1 with bit 5 becomes "1.5 ", and a row without
    // flagBitPosition gives bit 0.
    void OnSeen(std::uint64_t, std::uint64_t index, std::uint32_t bit) {
        seen += std::to_string(index) + "." + std::to_string(bit) + " ";
    }
    // The callback belongs to the whole run, so "end " comes once, also when there was nothing to
    // show.
    void FadeIn() {
        PromotionModel::Get().PlayOnFadeInStart(GameTime::DateTimeNowUtc(), {this, [this] { seen += "end "; }});
    }
    void FadeOut() {
        PromotionModel::Get().PlayOnFadeOutStart(GameTime::DateTimeNowUtc(), {this, [this] { seen += "end "; }});
    }

    std::string seen;
};

// Those without a picture are over at once.
TEST_F(PromotionTest, UrgentOnesComeBeforeTheFadeInTheirOrder) {
    const MasterData data("{}", R"({"PromotionTable": [
        {"code": 1, "category": 1, "priority": 5, "flagIndex": 1, "flagBitPosition": 5},
        {"code": 2, "category": 1, "priority": 3, "flagIndex": 1, "flagBitPosition": 3},
        {"code": 3, "category": 1, "priority": 100, "flagIndex": 2, "flagBitPosition": 0},
        {"code": 4, "category": 1, "priority": 1, "flagIndex": 3, "conditionType": 1},
        {"code": 5, "category": 1, "priority": 2, "trigger": 2, "flagIndex": 4}]})");
    FadeIn();
    // By rising priority these are codes 5, 2 and 1 with 2, 3 and 5. Code 4 would be first, but
    // its condition isn't met; code 3 with priority 100 is left for the fade out.
    EXPECT_EQ(seen, "4.0 1.3 1.5 end ");
    seen.clear();
    FadeIn();
    // What has set its flag isn't shown again.
    EXPECT_EQ(seen, "end ");
    seen.clear();
    FadeOut();
    EXPECT_EQ(seen, "2.0 end ");
    EXPECT_TRUE(PromotionModel::Get().IsLoginPromoted());
}

TEST_F(PromotionTest, DailyOnesNeedANewDay) {
    const MasterData data("{}", R"({"PromotionTable": [
        {"code": 1, "category": 1, "priority": 1, "trigger": 1, "flagIndex": 1}]})");
    FadeIn();
    EXPECT_EQ(seen, "1.0 end ");
    FadeIn();
    // No time is let pass between the two fades, so both fall on one day and the mark stands.
    EXPECT_TRUE(PromotionModel::Get().IsDailyPromoted());
}

TEST_F(PromotionTest, ConditionsCompareFlags) {
    // The flag holds 6, and the digits of the result follow the rows. GR accepts an equal value,
    // LT doesn't. Category 0 fails even when compared with 0, and so does an unknown operator.
    // With mask 3, 6 & 3 leaves 2: AND wants all bits and fails, OR is content with one. The item
    // isn't owned, so "False" holds and "true" doesn't; their case makes no difference.
    Models::UserFlagModel::GetCategory(7)->Flags[2] = 6;
    using Zoz::Tables2;
    const MasterData data("{}", R"({"PromotionConditionTable": [
        {"category": 1, "comparisonOperator": "EQ", "parameters": ["7", "2", "6"]},
        {"category": 1, "comparisonOperator": "GR", "parameters": ["7", "2", "6"]},
        {"category": 1, "comparisonOperator": "LT", "parameters": ["7", "2", "6"]},
        {"category": 1, "comparisonOperator": "EQ", "parameters": ["0", "2", "0"]},
        {"category": 1, "comparisonOperator": "??", "parameters": ["7", "2", "6"]},
        {"category": 2, "comparisonOperator": "AND", "parameters": ["7", "2", "3"]},
        {"category": 2, "comparisonOperator": "OR", "parameters": ["7", "2", "3"]},
        {"category": 3, "comparisonOperator": "POSSESSION", "parameters": ["60102000203", "False"]},
        {"category": 3, "comparisonOperator": "POSSESSION", "parameters": ["60102000203", "true"]}]})");
    std::string results;
    for (const auto& condition : Tables2().PromotionConditionTable)
        results += PromotionModel::HasCondition(condition) ? '1' : '0';
    EXPECT_EQ(results, "110000110");
}

TEST_F(PromotionTest, APictureStaysUntilItIsTouched) {
    const MasterData data("{}", R"({"PromotionTable": [
        {"code": 3, "category": 4, "priority": 0, "flagIndex": 3, "parameters": ["none"]},
        {"code": 1, "category": 4, "priority": 1, "flagIndex": 1, "parameters": ["1", "2"]},
        {"code": 2, "category": 4, "priority": 2, "flagIndex": 2, "parameters": ["1", "2", "", "", "0", "0.5"]}]})");
    FadeIn();
    Wait(2);
    // Code 3 set its flag and made way at once, while code 1 is still up after two seconds. Its
    // flag follows only when it is closed.
    EXPECT_EQ(seen, "3.0 ");  // nobody could see that one
    Press("PromotionWindow.OnClickScreen");
    Wait(0.5f);
    EXPECT_EQ(seen, "3.0 1.0 ");
    Wait(2);
    // Code 2 went without a press, as its longer parameters ask for, and as the last one it ended
    // the run.
    EXPECT_EQ(seen, "3.0 1.0 2.0 end ");
    FadeIn();
    Wait(1);
    PromotionModel::Get().Cleanup();  // the player is led away
    Wait(0.1f);
    EXPECT_FALSE(IsOpen(WindowIndex::PromotionWindow));
}

TEST_F(PromotionTest, TheBackKeyPutsAPictureAway) {
    const MasterData data("{}", R"({"PromotionTable": [
        {"code": 1, "category": 4, "priority": 1, "flagIndex": 1, "parameters": ["1", "2"]}]})");
    FadeIn();
    Wait(2);
    // Stops here if no picture is up, since the back key needs one to act on.
    ASSERT_TRUE(IsOpen(WindowIndex::PromotionWindow));
    Call("PromotionWindow.OnClickNegative");
    Wait(1);
    EXPECT_EQ(seen, "1.0 end ");
}
