#pragma once
#include <concepts>
#include <utility>

#include "Clock.h"

namespace LocalWorld {

// Days since 1970. The next one can begin at once, for whoever wants to see what it brings.
class Days {
public:
    std::int64_t Today() const { return static_cast<std::int64_t>(Now() / kDay + ahead_); }
    std::uint64_t End() const { return (Now() / kDay + ahead_ + 1) * kDay; }     // of today
    static std::uint64_t SecondsLeft() { return (kDay - Now() % kDay) / 1000; }  // until the clock's next one
    void BeginNext() { ++ahead_; }

    // Whether somebody has come on another day before; today is noted. The first one of all doesn't count.
    template <std::integral T>
    bool IsAnother(T& last) const {
        const T before = std::exchange(last, static_cast<T>(Today()));
        return (before || ahead_) && before != last;
    }

    // The same for somebody who may have no time for what another day brings: that waits, and unless he has been here
    // before, today is his first one.
    template <std::integral T>
    bool IsAnother(T& last, bool hasTime) const {
        if (hasTime)
            return IsAnother(last);
        if (!last)
            last = static_cast<T>(Today());
        return false;
    }

private:
    static constexpr std::uint64_t kDay = 24 * 3600 * 1000;
    std::uint64_t ahead_ = 0;
};

}  // namespace LocalWorld
