#pragma once
#include <algorithm>
#include <limits>

#include "core/Instances.h"
#include "protocol/Forward.h"

namespace Norwend::Zoz {

// The clock of the game's world, where a day takes minutes. It is the server's, which is asked every ten seconds, and
// goes on by itself meanwhile.
class GameDateTimeManager : public Game::Manager::ManagerBase<GameDateTimeManager> {
public:
    static constexpr int MONTHS_IN_YEAR = 12, DAYS_IN_MONTH = 30, HOURS_IN_DAY = 24, MINUTES_IN_HOUR = 60;

    void InitializeManager();
    void FinalizeManager();
    void OnFrame();
    void SendRequestGametime();
    void SyncServerDateTime(const Network::mission_protocol::gametime_struct& gametime, std::uint64_t serverTime);

    std::uint64_t MilliSeconds() const { return gameTime_; }  // since its calendar began
    int NowYear() const { return Count(MONTHS_IN_YEAR * kMonth, std::numeric_limits<int>::max()) + 1; }
    int NowMonth() const { return Count(kMonth, MONTHS_IN_YEAR) + 1; }
    int NowDay() const { return Count(kDay, DAYS_IN_MONTH) + 1; }
    int NowHour() const { return Count(kHour, HOURS_IN_DAY); }
    int NowMinute() const { return Count(1, MINUTES_IN_HOUR); }

    void AddHour(std::uint32_t hours) { gameTime_ += hours * kHour * oneMinute_; }
    void SubtractHour(std::uint32_t hours) { gameTime_ -= std::min(gameTime_, hours * kHour * oneMinute_); }
    void AddMinutes(std::uint32_t minutes) { gameTime_ += minutes * oneMinute_; }
    void SubtractMinutes(std::uint32_t minutes) { gameTime_ -= std::min(gameTime_, minutes * oneMinute_); }
    void Set(std::uint32_t hour, std::uint32_t minute);  // on the first day of all

    bool Pause = false;           // a story shows a time of its own
    bool HasInitialized = false;  // the server has told its calendar

private:
    static constexpr std::uint64_t kHour = MINUTES_IN_HOUR, kDay = HOURS_IN_DAY * kHour, kMonth = DAYS_IN_MONTH * kDay;
    int Count(std::uint64_t minutes, int inWhole) const;  // of spans of so many minutes, since the last whole
    void OnRecvGametime(const Network::mission_protocol::gametime_struct& gamecalender);

    std::uint64_t gameTime_ = 0, oneMinute_ = 1;  // in milliseconds
    float syncTimer_ = 0;
};

}  // namespace Norwend::Zoz
