#include "WallClock.h"

#include <atomic>
#include <chrono>
#include <ctime>
#include <limits>

namespace WallClock {

namespace {

constexpr std::int64_t kRunning = std::numeric_limits<std::int64_t>::min();
std::atomic fixed = kRunning;  // ticks; other threads ask for the time, too

// The zone's distance to UTC at an instant.
std::int64_t OffsetTicks(std::int64_t unixSeconds) {
    const std::time_t time = unixSeconds;
    std::tm local{};
    localtime_r(&time, &local);
    return local.tm_gmtoff * DateTime::kTicksPerSecond;
}

}  // namespace

DateTime UtcNow() {
    if (const std::int64_t ticks = fixed; ticks != kRunning)
        return {ticks};
    using Ticks = std::chrono::duration<std::int64_t, std::ratio<1, DateTime::kTicksPerSecond>>;
    const auto now = std::chrono::system_clock::now().time_since_epoch();
    return {DateTime::kUnixEpoch + std::chrono::duration_cast<Ticks>(now).count()};
}

DateTime LocalNow() {
    return ToLocal(UtcNow());
}

DateTime ToLocal(DateTime utc) {
    return {utc.ticks + OffsetTicks(utc.ToUnix())};
}

DateTime ToUtc(DateTime local) {
    std::tm date{};
    date.tm_year = local.Year() - 1900;
    date.tm_mon = local.Month() - 1;
    date.tm_mday = local.Day();
    date.tm_hour = local.Hour();
    date.tm_min = local.Minute();
    date.tm_sec = local.Second();
    date.tm_isdst = -1;  // as the zone has it on that day
    return {DateTime::FromUnix(std::mktime(&date)).ticks + local.ticks % DateTime::kTicksPerSecond};
}

double SecondsSinceStart() {
    if (const std::int64_t ticks = fixed; ticks != kRunning)
        return DateTime{ticks}.SecondsSince({DateTime::kUnixEpoch});
    static const auto start = std::chrono::steady_clock::now();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

Fixed::Fixed(DateTime utc) {
    Set(utc);
}
Fixed::~Fixed() {
    fixed = kRunning;
}
void Fixed::Set(DateTime utc) {
    fixed = utc.ticks;
}

}  // namespace WallClock
