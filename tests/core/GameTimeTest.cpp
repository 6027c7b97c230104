/*
 * Checks the game's times against clocks that the tests set and move by hand, so the results do
 * not depend on the real time or on the machine's time zone.
 */
#include <gtest/gtest.h>

#include "ServerClock.h"
#include "TimeZone.h"
#include "core/GameTime.h"

using Norwend::GameTime;
using Norwend::UnixTime;

namespace {

constexpr std::uint64_t kNoon = 1'577'880'000'000;  // 2020-01-01 12:00 UTC

}  // namespace

TEST(GameTime, ComparesOnlyWhatIsThere) {
    const GameTime early(1000), late(4000), none = nullptr;
    EXPECT_TRUE(early < late && late > early && early <= early && early != late);
    // A missing time is neither before nor after another, and even <= and >= are false. It also
    // differs from time 0, which is a real moment.
    EXPECT_FALSE(none < late || none > late || none <= late || none >= late || none == late || none == GameTime(0));
    EXPECT_TRUE(none == nullptr && none != late);
    EXPECT_EQ(early - late, -3000);
    EXPECT_EQ(early - none, 0);
}

TEST(GameTime, AddsWithoutTheFraction) {
    // Fractions of a millisecond are cut off: 1000 + 1999 - 500 + 30'000 is 32'499. Rounding
    // 1999.9 up would give 32'500.
    EXPECT_EQ(GameTime(1000).AddSeconds(1.9999).AddSeconds(-0.5).AddMinuites(0.5), GameTime(32'499));
}

TEST(GameTime, FollowsTheServerInAnyTimeZone) {
    ServerClock clock(kNoon);
    // In this notation the sign is reversed: -9 means nine hours ahead of UTC, so noon there is 21
    // o'clock here.
    const TimeZone tokyo("JST-9");
    clock.Advance(2.5);
    EXPECT_EQ(GameTime::Now(), GameTime(kNoon + 2500));
    EXPECT_EQ(GameTime::DateTimeNowUtc().Hour(), 12);
    EXPECT_EQ(GameTime::DateTimeNow().Hour(), 21);
    // Whole seconds only, so the half of the 2.5 is dropped.
    EXPECT_EQ(GameTime::UnixTimeNow(), kNoon / 1000 + 2);
    EXPECT_EQ(GameTime::DateToUnix(GameTime::DateTimeNow()), kNoon / 1000 + 2);
    EXPECT_EQ(GameTime::DateToUnix(DateTime::Of(1970, 1, 1, 9)), 0u);
    EXPECT_EQ(GameTime::UnixToLocalDate(0), DateTime::Of(1970, 1, 1, 9));
    EXPECT_EQ(UnixTime::Convert(GameTime::DateTimeNow()), kNoon + 2500);
    // Midnight in Japan is 15:00 of the day before in UTC.
    EXPECT_EQ(UnixTime::ConvertJapanTime(2020, 1, 1, 0, 0, 0), DateTime::Of(2019, 12, 31, 15));
    EXPECT_EQ(UnixTime::ConvertJapanTime(DateTime::Of(2020, 1, 1)), DateTime::Of(2019, 12, 31, 15));
}

TEST(GameTime, ABattleHasItsOwnSpeed) {
    ServerClock clock(kNoon);
    // A start time and a speed. This start is still 20 ms ahead, so the speed does not count yet.
    GameTime::battleTimeScale = {kNoon + 20, 2};
    EXPECT_EQ(GameTime::BattleNow(), GameTime::Now());  // the estimate is late
    GameTime::battleTimeScale = {kNoon, 2};
    clock.Advance(10);
    // Ten seconds at double speed are twenty, which is 10'000 ms ahead. At half speed they are
    // five, which is 5'000 behind.
    EXPECT_EQ(GameTime::BattleNow() - GameTime::Now(), 10'000);
    GameTime::battleTimeScale.scale = 0.5;
    EXPECT_EQ(GameTime::BattleNow() - GameTime::Now(), -5'000);
    // The scale is static and would otherwise stay for later tests.
    GameTime::battleTimeScale = {};
    EXPECT_EQ(GameTime::BattleNow(), GameTime::Now());
}

TEST(LocalTime, IsMovedByDevelopers) {
    using Norwend::Zoz::LocalTime;
    WallClock::Fixed device(DateTime::Of(2020, 1, 1));
    LocalTime::AdjustTime(DateTime::Of(2020, 12, 24, 18));
    // The moved clock keeps running with the device's: 60 seconds after 18:00 it is 18:01.
    device.Advance(60);
    EXPECT_EQ(LocalTime::Now(), DateTime::Of(2020, 12, 24, 18, 1));
    LocalTime::ResetAdjustTime();
    EXPECT_EQ(LocalTime::Now(), WallClock::LocalNow());
}
