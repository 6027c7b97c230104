/*
 * Checks which unmet condition ConditionalExpressionTableHelper names for an entry, where None
 * means that it is open. An entry is a list of rows, and one fulfilled row is enough. The clock
 * stands at the start of 2026, so rows that ended in 2001 can't help.
 */
#include "engine/WallClock.h"
#include "models/ConditionalExpressionTableHelper.h"
#include "models/login/UserFlagModel.h"
#include "tests/core/ServerClock.h"
#include "tests/masterdata/MasterDataTest.h"

using namespace Norwend;
using Zoz::ConditionalExpressionTableHelper;
using Type = ConditionalExpressionTableHelper::eConditionalExpressionType;

TEST(ConditionalExpression, OneRowOpensTheGate) {
    const ServerClock clock(static_cast<std::uint64_t>(DateTime::Of(2026, 1, 1).ToUnixMilliseconds()));
    const MasterData data("{}", R"({"ConditionalExpressionTable": {
        "1": [{"flagCategory": 5, "flagIndex": 2, "flagValue": 65}, {"endAt": "2001-01-01", "haveItemCode": 1}],
        "2": [{"endAt": "2001-01-01", "haveCharaBasecode": 1}, {"startAt": "2000-01-01"}],
        "3": [{"flagCategory": 5, "flagIndex": 2, "flagCondition": "Greater", "flagValue": 3}], "4": [],
        "5": [{"haveCharaBasecode": 1}], "6": [{"norwendLevel": 90}]}})");
    const auto reason = ConditionalExpressionTableHelper::GetConditionalExpressionType;
    auto& flags = Models::UserFlagModel::GetCategory(5)->Flags;
    EXPECT_EQ(reason(1), Type::Flag);
    flags[2] = 3;
    // The flag is 3 and the row says 65, so without a flagCondition neither equality nor "at
    // least" is meant; the two numbers share their lowest bit.
    EXPECT_EQ(reason(1), Type::None);
    EXPECT_EQ(reason(3), Type::None);
    // "Greater" with 3 let 3 itself pass above, so it includes the bound, and 2 is the first value
    // to fail.
    flags[2] = 2;
    EXPECT_EQ(reason(3), Type::Flag);
    EXPECT_EQ(reason(2), Type::None);
    // An entry without rows is open, and so is one that isn't in the table, such as 99.
    EXPECT_EQ(reason(4), Type::None);
    EXPECT_EQ(reason(5), Type::HaveChara);
    EXPECT_EQ(reason(6), Type::None);  // nobody is in the field
    EXPECT_EQ(reason(99), Type::None);
    // Table times are Japanese: midnight on January 1, 2000 is 15:00 UTC on the day before.
    EXPECT_EQ(ConditionalExpressionTableHelper::GetStartTime(2), WallClock::ToLocal(DateTime::Of(1999, 12, 31, 15)));
    EXPECT_EQ(ConditionalExpressionTableHelper::GetEndTime(3), DateTime());
    // The flags belong to a shared model, so they are emptied for the tests that follow.
    flags.clear();
}
