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

    // Notes in `last` that somebody has come today. True: it is another day than the last time, and not his first one.
    template <std::integral T>
    bool NoteToday(T& last) const {
        const T before = std::exchange(last, static_cast<T>(Today()));
        return (before || ahead_) && before != last;
    }

    // For somebody who has no time yet for what another day brings: that waits. Unless he has been here before, today
    // is his first one.
    template <std::integral T>
    void NoteFirst(T& last) const {
        if (!last)
            last = static_cast<T>(Today());
    }

private:
    static constexpr std::uint64_t kDay = 24 * 3600 * 1000;
    std::uint64_t ahead_ = 0;
};

}  // namespace LocalWorld
