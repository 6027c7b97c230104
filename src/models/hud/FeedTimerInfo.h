#pragma once
#include <string>

#include "core/ServerPeriod.h"

namespace Norwend::Models {

// How far something is that takes its time. All times are the server's, in milliseconds.
class FeedTimerInfo : public ServerPeriod {
public:
    static constexpr std::uint64_t oneHour2Msec = 3'600'000, oneMinute2Msec = 60'000, oneSecond2Msec = 1000;

    FeedTimerInfo(std::uint64_t startedAt, std::uint64_t expiredAt, std::uint64_t requiredAt)
        : ServerPeriod{startedAt, expiredAt}, RequiredAt(requiredAt) {}

    std::uint64_t RequiredAt;  // how long all of it takes
    bool IsCompleted = false;  // stays, whatever comes later

    void UpdateFeedTimeInfo(std::uint64_t expiredAt, std::uint64_t startedAt) {
        ExpiredAt = expiredAt;
        StartedAt = startedAt;
    }
    void CheckComplite(std::uint64_t serverTime) { IsCompleted |= IsOver(GameTime(serverTime)); }
    float LerpTime(std::uint64_t serverTime) {  // 0 to 1
        CheckComplite(serverTime);
        return Progress(GameTime(serverTime));
    }
    static float GetTimeNumber(float diffTime, float minusTime, float divisionTime) {
        return (diffTime - minusTime) / divisionTime;
    }
    std::string CreateComplateTimeLabel(std::uint64_t serverTime);  // the time that is left
};

}  // namespace Norwend::Models
