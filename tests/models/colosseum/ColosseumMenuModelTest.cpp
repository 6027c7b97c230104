/*
 * Checks when duels are open and how long a duellist has to rest, with tables that hold the same
 * two openings for each day and one season. The first test sets the server's clock and asks the
 * model for the rest that remains. The second hands the time to HoursOf directly and narrows the
 * season, so that its ends cut into the openings. Hours are written as in Japan and moved back by
 * nine to get UTC.
 */
#include "masterdata/NorwendDatabasePartial.h"
#include "models/colosseum/ColosseumMenuModel.h"
#include "protocol/enum_colosseum_type.h"
#include "tests/core/ServerClock.h"
#include "tests/masterdata/MasterDataTest.h"

using Norwend::Models::ColosseumMenuModel;
using Kind = Norwend::Network::mission_protocol::enum_colosseum_type;

// Duels are open from 9 to 12 and from 18 to 21 o'clock, each day.
static std::string Tables() {
    std::string days;
    for (int day = 0; day < 7; ++day)
        days += (day ? "," : "") + (R"({"dayKind": )" + std::to_string(day)) +
                R"(, "duelOpenTimes": [{"startHour": 9, "endHour": 12}, {"startHour": 18, "endHour": 21}]})";
    return R"({"GameSettings": {"COLOSSEUM_STAMINA_MAX": ["5"], "COLOSSEUM_STAMINA_RECOVERY_TIME": ["1800"]},
               "DuelOpenHourDefaultTable": [)" +
           days + R"(], "PartialData": {"NewDuelSeasonTable": {"2": {"seasonId": 2, "colosseumType": 2,
               "startYear": 2020, "startMonth": 1, "startDay": 1, "endYear": 2099, "endMonth": 12, "endDay": 31}}}})";
}

TEST(ColosseumMenuModelTest, DuellistsRestUntilTheNextOpening) {
    constexpr double kHour = 3600;
    const MasterData data(Tables());
    const struct {
        int hour;  // in Japan
        double hours;
    } cases[] = {{8, 1}, {10, 8}, {13, 5}, {19, 14}, {22, 11}};
    // The opening that is running doesn't count: at 10 o'clock the rest lasts until 18, which is 8
    // hours, and at 19 until 9 of the next day, which is 14.
    for (const auto& [hour, hours] : cases) {
        const DateTime now = DateTime::Of(2024, 5, 1, hour).AddSeconds(-9 * kHour);
        const ServerClock clock(static_cast<std::uint64_t>(now.ToUnixMilliseconds()));
        EXPECT_NEAR(ColosseumMenuModel::Get().RecoveryOf(Kind::duel).value_or(0), hours * kHour, 2) << hour;
    }
    // Get has made a model that outlives the tables of this test, so it is removed for the tests
    // that follow.
    Norwend::Models::Database::DeleteModelAll();
}

// A season runs from noon of May 10th to 11 o'clock of May 11th.
TEST(ColosseumMenuModelTest, DuelsOpenAndCloseWithTheirSeason) {
    std::string tables = Tables();
    const std::string all =
        R"("startYear": 2020, "startMonth": 1, "startDay": 1, "endYear": 2099, "endMonth": 12, "endDay": 31)";
    // The text in all has to match the one in Tables to the letter. Otherwise find gives npos and
    // replace throws.
    tables.replace(tables.find(all), all.size(),
                   R"("startYear": 2024, "startMonth": 5, "startDay": 10, "startHour": 12,
                      "endYear": 2024, "endMonth": 5, "endDay": 11, "endHour": 11)");
    const MasterData data(tables);
    const auto japan = [](int day, int hour) { return DateTime::Of(2024, 5, day, hour).AddSeconds(-9 * 3600); };
    // On the 10th the morning opening lies before the season, so even at 10 o'clock the next
    // change is 18. After the end the change equals the time asked for.
    const struct {
        DateTime now, next;  // the same: never more
    } cases[] = {{japan(1, 22), japan(10, 18)},
                 {japan(10, 10), japan(10, 18)},
                 {japan(10, 22), japan(11, 9)},
                 {japan(11, 13), japan(11, 13)}};
    for (const auto& [now, next] : cases) {
        const auto hours = ColosseumMenuModel::HoursOf(Kind::duel, now);
        EXPECT_FALSE(hours.isOpen);
        EXPECT_EQ(hours.change.ToUnix(), next.ToUnix()) << now.Day() << " " << now.Hour();
    }
    const std::pair<DateTime, DateTime> open[] = {{japan(10, 19), japan(10, 21)}, {japan(11, 10), japan(11, 11)}};
    for (const auto& [now, end] : open) {
        const auto hours = ColosseumMenuModel::HoursOf(Kind::duel, now);
        EXPECT_TRUE(hours.isOpen);
        // While duels are open, change is the last second of the opening, such as 20:59:59. On the
        // 11th the season ends the morning opening at 11 instead of 12.
        EXPECT_EQ(hours.change.ToUnix(), end.ToUnix() - 1) << now.Day();
    }
}
