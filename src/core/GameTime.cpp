/*
 * Tells the time and converts it between the server's clock, the device's and Japan's. What
 * GameTime calls now comes from ServerNow, which needs the NetworkManager instance to exist;
 * UnixTime::Now and LocalTime read the device's clock instead.
 */
#include "GameTime.h"

#include "NetworkManager.h"
#include "ServerTime.h"
#include "engine/TextFormat.h"
#include "engine/WallClock.h"
#include "masterdata/TableTime.h"

namespace Norwend {

static std::uint64_t ServerNow() {
    return Zoz::NetworkManager::GetInstance()->ServerTime()->Now();
}

GameTime GameTime::Now() {
    return GameTime(ServerNow());
}

GameTime GameTime::BattleNow() {
    const GameTime now = Now();
    const auto [timestamp, scale] = battleTimeScale;
    const std::int64_t elapsed = now - GameTime(timestamp);
    if (!timestamp || scale == 1 || elapsed <= 0)  // the server's clock is only estimated
        return now;
    // Only the difference to normal speed is added. With a timestamp of 10000 and now at 13000,
    // scale 2 gives 13000 + 3000 = 16000, and scale 0.5 gives 13000 - 1500 = 11500.
    return GameTime(now.time_ + static_cast<std::int64_t>((scale - 1) * static_cast<float>(elapsed)));
}

DateTime GameTime::DateTimeNow() {
    return WallClock::ToLocal(DateTimeNowUtc());
}

DateTime GameTime::DateTimeNowUtc() {
    return UnixTime::Convert(ServerNow());
}

std::uint32_t GameTime::UnixTimeNow() {
    // Whole seconds, rounded down; 32 unsigned bits last until 2106.
    return static_cast<std::uint32_t>(ServerNow() / 1000);
}

std::uint32_t GameTime::DateToUnix(DateTime local) {
    return static_cast<std::uint32_t>(WallClock::ToUtc(local).ToUnix());
}

DateTime GameTime::UnixToLocalDate(std::uint32_t seconds) {
    return WallClock::ToLocal(DateTime::FromUnix(seconds));
}

std::string GameTime::ToString() const {
    // A GameTime made from nullptr holds 0 and so prints as the start of 1970.
    return FormatText("{0:yyyy/MM/dd HH:mm:ss}", UnixTime::Convert(time_));
}

GameTime& GameTime::AddMilliSeconds(std::uint64_t value) {
    time_ += value;
    return *this;
}

GameTime& GameTime::AddSeconds(double value) {
    // Fractions of a millisecond are cut off. A negative value moves back, since the unsigned
    // addition wraps round to the right result.
    time_ += static_cast<std::int64_t>(value * 1000);
    return *this;
}

std::uint64_t UnixTime::Now() {
    return static_cast<std::uint64_t>(WallClock::UtcNow().ToUnixMilliseconds());
}

std::uint64_t UnixTime::Convert(DateTime local) {
    return static_cast<std::uint64_t>(WallClock::ToUtc(local).ToUnixMilliseconds());
}

DateTime UnixTime::ConvertJapanTime(int year, int month, int day, int hour, int minute, int second) {
    // The hour may fall below 0: 3 o'clock in Japan is passed as -6, which DateTime::Of has to
    // carry into the day before.
    return DateTime::Of(year, month, day, hour - static_cast<int>(GameTime::DeltaHoursJST), minute, second);
}

DateTime UnixTime::ConvertJapanTime(DateTime japan) {
    return Zoz::FromTableTime(japan);
}
DateTime Zoz::TableTimeNow() {
    return ToTableTime(GameTime::DateTimeNowUtc());
}

DateTime Zoz::LocalTime::Now() {
    // AdjustTime measures its difference from this corrected time, so a second adjustment replaces
    // the first instead of adding to it.
    return {WallClock::LocalNow().ticks + correction_};
}

}  // namespace Norwend
