/*
 * Gives the progress and the remaining time of a feeding timer for a given server time; both
 * methods first call CheckComplite with that time.
 */
#include "FeedTimerInfo.h"

#include "engine/TextFormat.h"
#include "masterdata/StringTableHelper.h"

namespace Norwend::Models {

using Zoz::StringTableHelper;

float FeedTimerInfo::LerpTime(std::uint64_t serverTime) {
    CheckComplite(serverTime);
    // Testing the end first keeps the division sound: past both checks ExpiredAt is greater than
    // StartedAt. From 1000 to 5000, a time of 2000 gives 0.25.
    if (serverTime >= ExpiredAt)
        return 1;
    if (serverTime <= StartedAt)
        return 0;
    return static_cast<float>(serverTime - StartedAt) / static_cast<float>(ExpiredAt - StartedAt);
}

std::string FeedTimerInfo::CreateComplateTimeLabel(std::uint64_t serverTime) {
    CheckComplite(serverTime);
    // The times are unsigned, so a past end must become 0 instead of wrapping round.
    const std::uint64_t left = ExpiredAt > serverTime ? ExpiredAt - serverTime : 0;
    const std::uint64_t hours = left / oneHour2Msec;
    const std::uint64_t minutes = left % oneHour2Msec / oneMinute2Msec;
    const std::uint64_t seconds = left % oneMinute2Msec / oneSecond2Msec;
    // 3,725,000 ms left give 1, 2 and 5. Hours aren't split into days, and parts of a second are
    // dropped.
    return hours ? FormatText(StringTableHelper::Get("DIC_CMN_TIME_HMS_FORMAT"), hours, minutes, seconds)
                 : FormatText(StringTableHelper::Get("DIC_CMN_TIME_FORMAT"), minutes, seconds);
}

}  // namespace Norwend::Models
