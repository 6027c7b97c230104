#pragma once
#include <concepts>
#include <limits>
#include <utility>

#include "Clock.h"

namespace LocalWorld {

// For how long something counts that players have done. Weeks begin on Thursdays, and seasons on every third Monday.
enum class Term { Ever, Day, Week, Season };

// Schedules of bosses that are fought for points run for a day, from this code on for a week.
inline constexpr std::uint32_t kFirstWeeklyBoss = 1'000'000;
constexpr Term TermOfBoss(std::uint32_t schedule) {
    return schedule >= kFirstWeeklyBoss ? Term::Week : Term::Day;
}

// Days since 1970. The next one can begin at once, for whoever wants to see what it brings.
class Days {
public:
    // The first day after the term in which `day` lies.
    static constexpr std::int64_t EndOf(Term term, std::int64_t day) {
        constexpr std::int64_t kWeek = 7, kSeason = 3 * kWeek, kFirstMonday = 4;
        switch (term) {
            case Term::Day:
                return day + 1;
            case Term::Week:
                return (day / kWeek + 1) * kWeek;
            case Term::Season:
                return ((day - kFirstMonday) / kSeason + 1) * kSeason + kFirstMonday;
            case Term::Ever:
                break;
        }
        return std::numeric_limits<std::int64_t>::max();
    }

    static constexpr std::uint64_t Of(std::uint64_t milliseconds) { return milliseconds / kDay; }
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

    // The term in which `last` lies, when somebody noted that day.
    bool IsOver(Term term, std::uint64_t last) const {
        return last && EndOf(term, static_cast<std::int64_t>(last)) <= Today();
    }
    // Notes today for something that counts for so long. True: it is from an earlier term, and has to begin anew.
    template <std::integral T>
    bool NoteToday(T& last, Term term) const {
        return IsOver(term, static_cast<std::uint64_t>(std::exchange(last, static_cast<T>(Today()))));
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
