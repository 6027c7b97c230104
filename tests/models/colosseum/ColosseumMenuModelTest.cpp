#include "models/colosseum/ColosseumMenuModel.h"
#include "protocol/Enums.h"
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
    for (const auto& [hour, hours] : cases) {
        const DateTime now = DateTime::Of(2024, 5, 1, hour).AddSeconds(-9 * kHour);
        const ServerClock clock(static_cast<std::uint64_t>(now.ToUnixMilliseconds()));
        EXPECT_NEAR(ColosseumMenuModel::Get().RecoveryOf(Kind::duel).value_or(0), hours * kHour, 2) << hour;
    }
    Norwend::Models::Database::DeleteModelAll();
}
