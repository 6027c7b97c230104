#include "DateTime.h"

#include <algorithm>
#include <chrono>

namespace {

std::chrono::year_month_day CivilDate(std::int64_t ticks) {
    const auto days = std::chrono::days(ticks / DateTime::kTicksPerDay - DateTime::kUnixEpoch / DateTime::kTicksPerDay);
    return std::chrono::sys_days(days);
}

// Up to `most` digits at the start of the text, which they leave.
std::optional<int> TakeNumber(std::string_view& text, std::size_t most) {
    std::size_t digits = 0;
    int value = 0;
    while (digits < text.size() && digits < most && text[digits] >= '0' && text[digits] <= '9')
        value = value * 10 + (text[digits++] - '0');
    if (!digits)
        return std::nullopt;
    text.remove_prefix(digits);
    return value;
}

bool Take(std::string_view& text, std::string_view oneOf) {
    if (text.empty() || oneOf.find(text[0]) == oneOf.npos)
        return false;
    text.remove_prefix(1);
    return true;
}

}  // namespace

DateTime DateTime::Of(int year, int month, int day, int hour, int minute, int second) {
    using namespace std::chrono;
    const sys_days date = std::chrono::year(year) / month / day;
    return {kUnixEpoch + date.time_since_epoch().count() * kTicksPerDay +
            (hour * 3600LL + minute * 60 + second) * kTicksPerSecond};
}

std::optional<DateTime> DateTime::Parse(std::string_view text) {
    const auto year = TakeNumber(text, 4);
    const bool first = year && Take(text, "-/");
    const auto month = first ? TakeNumber(text, 2) : std::nullopt;
    const bool second = month && Take(text, "-/");
    const auto day = second ? TakeNumber(text, 2) : std::nullopt;
    if (!day || !(std::chrono::year(*year) / *month / *day).ok() || *year < 1)
        return std::nullopt;
    int parts[3] = {0, 0, 0};
    if (Take(text, " T")) {
        for (int i = 0; i < 3; ++i) {
            if (i && !Take(text, ":"))
                break;
            const auto part = TakeNumber(text, 2);
            if (!part || *part > (i ? 59 : 23))
                return std::nullopt;
            parts[i] = *part;
        }
    }
    if (!text.empty())
        return std::nullopt;
    return Of(*year, *month, *day, parts[0], parts[1], parts[2]);
}

int DateTime::Year() const {
    return static_cast<int>(CivilDate(ticks).year());
}
int DateTime::Month() const {
    return static_cast<int>(static_cast<unsigned>(CivilDate(ticks).month()));
}
int DateTime::Day() const {
    return static_cast<int>(static_cast<unsigned>(CivilDate(ticks).day()));
}
