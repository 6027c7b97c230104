#pragma once
#include <compare>
#include <cstdint>
#include <optional>
#include <string_view>

// A date and time of day without a time zone, in steps of 100 nanoseconds from the year 1 to the year 9999.
struct DateTime {
    static constexpr std::int64_t kTicksPerSecond = 10'000'000;
    static constexpr std::int64_t kTicksPerDay = 86'400 * kTicksPerSecond;
    static constexpr std::int64_t kUnixEpoch = 719'162 * kTicksPerDay;
    static constexpr std::int64_t kLast = 3'652'059 * kTicksPerDay - 1;

    std::int64_t ticks = 0;

    static DateTime Of(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);
    static constexpr DateTime FromUnix(std::int64_t seconds) { return {kUnixEpoch + seconds * kTicksPerSecond}; }
    static constexpr DateTime FromUnixMilliseconds(std::int64_t ms) {
        return {kUnixEpoch + ms * (kTicksPerSecond / 1000)};
    }
    // "2020-01-31", "2020-01-31 12:30:00" or "2020/1/31 12:30"; nothing for anything else.
    static std::optional<DateTime> Parse(std::string_view text);

    constexpr std::int64_t ToUnix() const { return FloorDivide(ticks - kUnixEpoch, kTicksPerSecond); }
    constexpr std::int64_t ToUnixMilliseconds() const {
        return FloorDivide(ticks - kUnixEpoch, kTicksPerSecond / 1000);
    }

    int Year() const;
    int Month() const;  // 1 to 12
    int Day() const;    // 1 to 31
    int Hour() const { return static_cast<int>(ticks / (3600 * kTicksPerSecond) % 24); }
    int Minute() const { return static_cast<int>(ticks / (60 * kTicksPerSecond) % 60); }
    int Second() const { return static_cast<int>(ticks / kTicksPerSecond % 60); }
    int DayOfWeek() const { return static_cast<int>((ticks / kTicksPerDay + 1) % 7); }  // 0 is Sunday
    DateTime Date() const { return {ticks - ticks % kTicksPerDay}; }

    DateTime AddSeconds(double seconds) const { return {ticks + static_cast<std::int64_t>(seconds * kTicksPerSecond)}; }
    DateTime AddDays(std::int64_t days) const { return {ticks + days * kTicksPerDay}; }
    double SecondsSince(DateTime earlier) const { return static_cast<double>(ticks - earlier.ticks) / kTicksPerSecond; }

    friend auto operator<=>(const DateTime&, const DateTime&) = default;

private:
    static constexpr std::int64_t FloorDivide(std::int64_t a, std::int64_t b) { return a / b - (a % b < 0); }
};
