/*
 * Turns the time left until ExpiredAt into a text of hours, minutes and seconds, or of minutes and
 * seconds below one hour.
 */
#include "FeedTimerInfo.h"

#include <cmath>

#include "engine/TextFormat.h"
#include "masterdata/StringTableHelper.h"

namespace Norwend::Models {

using Zoz::StringTableHelper;

std::string FeedTimerInfo::CreateComplateTimeLabel(std::uint64_t serverTime) {
    CheckComplite(serverTime);
    // Compared before subtracting, since the unsigned difference would wrap to a huge time once
    // ExpiredAt has passed.
    const float left = static_cast<float>(ExpiredAt > serverTime ? ExpiredAt - serverTime : 0);
    const float hours = std::floor(GetTimeNumber(left, 0, oneHour2Msec));
    const float minutes = std::floor(GetTimeNumber(left, hours * oneHour2Msec, oneMinute2Msec));
    const float seconds = GetTimeNumber(left, hours * oneHour2Msec + minutes * oneMinute2Msec, oneSecond2Msec);
    // Cuts off the fraction that seconds still has. 3,725,000 ms left give 1, 2 and 5.
    const auto whole = [](float number) { return static_cast<std::int64_t>(number); };
    return hours >= 1 ? FormatText(StringTableHelper::Get("DIC_CMN_TIME_HMS_FORMAT"), whole(hours), whole(minutes),
                                   whole(seconds))
                      : FormatText(StringTableHelper::Get("DIC_CMN_TIME_FORMAT"), whole(minutes), whole(seconds));
}

}  // namespace Norwend::Models
