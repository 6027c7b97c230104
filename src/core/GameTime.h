#pragma once
#include <algorithm>
#include <concepts>
#include <cstdint>

#include "engine/DateTime.h"

// Everything that is limited in time is measured by the game server's clock.

namespace Norwend {

// Battle milliseconds for each of the server's from `timestamp` on; 0 for none.
struct BattleTimeScale {
    std::uint64_t timestamp = 0;
    float scale = 1;
};

// A point of the server's clock, in milliseconds since 1970. There may be none (nullptr): it compares unequal to every
// point, neither before nor after it.
class GameTime {
public:
    static constexpr std::uint32_t DeltaHoursJST = 9;

    constexpr GameTime() = default;
    constexpr explicit GameTime(std::integral auto time) : time_(static_cast<std::uint64_t>(time)) {}
    constexpr GameTime(std::nullptr_t) : exists_(false) {}

    static GameTime Now();
    static GameTime BattleNow();  // runs faster or slower while a battle is told to
    static constexpr GameTime ConvertFromServer(std::uint64_t serverTime) { return GameTime(serverTime); }

    // Dates say by their name which clock they show; local is the device's time zone.
    static DateTime DateTimeNow();  // local
    static DateTime DateTimeNowUtc();
    static std::uint32_t UnixTimeNow();
    static std::uint32_t DateToUnix(DateTime local);  // a UTC date tells it itself: ToUnix()
    static DateTime UnixToLocalDate(std::uint32_t seconds);
    static DateTime UnixToDate(std::uint32_t seconds) { return DateTime::FromUnix(seconds); }  // UTC

    constexpr std::uint64_t ConvertToServerTime() const { return time_; }
    constexpr explicit operator bool() const { return exists_; }
    std::string ToString() const;  // the date in UTC

    GameTime& AddMilliSeconds(std::uint64_t value);
    GameTime& AddSeconds(double value);
    GameTime& AddMinuites(double value) { return AddSeconds(value * 60); }
    void Set(std::uint64_t time) { *this = GameTime(time); }
    void Reset() { *this = Now(); }

    friend constexpr bool operator==(GameTime a, GameTime b) { return a.exists_ == b.exists_ && a.time_ == b.time_; }
    friend constexpr std::partial_ordering operator<=>(GameTime a, GameTime b) {
        if (a.exists_ && b.exists_)
            return a.time_ <=> b.time_;
        return std::partial_ordering::unordered;
    }
    // The milliseconds from b to a; 0 when there is none of them.
    friend constexpr std::int64_t operator-(GameTime a, GameTime b) {
        return a.exists_ && b.exists_ ? static_cast<std::int64_t>(a.time_ - b.time_) : 0;
    }

    static inline BattleTimeScale battleTimeScale;  // set by the battle

private:
    std::uint64_t time_ = 0;
    bool exists_ = true;
};

struct UnixTime {
    static std::uint64_t Now();                    // by the device's clock
    static std::uint64_t Convert(DateTime local);  // a UTC date tells it itself: ToUnixMilliseconds()
    // Both in UTC.
    static constexpr DateTime Convert(std::uint64_t milliseconds) {
        constexpr std::uint64_t latest = 250'000'000'000'000;  // in the year 9892; what lies behind is no time
        return DateTime::FromUnixMilliseconds(static_cast<std::int64_t>(std::min(milliseconds, latest)));
    }
    static constexpr DateTime Convert(std::int32_t seconds) { return DateTime::FromUnix(seconds); }
    static double DateTime2UnixTime(DateTime utc) { return utc.SecondsSince({DateTime::kUnixEpoch}); }
    // Tables give the dates of events as clocks in Japan show them; the result is in UTC.
    static DateTime ConvertJapanTime(int year, int month, int day, int hour, int minute, int second);
    static DateTime ConvertJapanTime(DateTime japan);
};

namespace Zoz {

// The device's local time, which developers move to see the pictures of other seasons.
struct LocalTime {
    static DateTime Now();
    static std::int64_t CorrectionTicks() { return correction_; }
    static void AdjustTime(DateTime target) { correction_ += target.ticks - Now().ticks; }
    static void ResetAdjustTime() { correction_ = 0; }

private:
    static inline std::int64_t correction_ = 0;
};

}  // namespace Zoz
}  // namespace Norwend
