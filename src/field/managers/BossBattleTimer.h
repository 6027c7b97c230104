#pragma once
#include <algorithm>
#include <cstdint>

namespace Norwend::Zoz {

// The time that is left in a battle against a boss, in milliseconds: its display reads it, the server sets it.
class BossBattleTimer {
public:
    std::uint64_t BattleEndTime() const { return battleEndTime_; }  // since 1970; 0: not known
    std::uint64_t LimitTime() const { return limitTime_; }          // what is shown until the time runs; 0: it runs
    bool IsTimerEnabled() const { return isTimerEnabled_; }

    void ResetBattleTimer() { TimerSet(0); }
    void TimerSet(std::uint64_t limit) {
        battleEndTime_ = 0;
        limitTime_ = limit;
        isTimerEnabled_ = false;
    }
    // The end never comes nearer while a battle lasts.
    void TimerStart(std::uint64_t endTime) {
        limitTime_ = 0;
        isTimerEnabled_ = true;
        battleEndTime_ = std::max(battleEndTime_, endTime);
    }
    void TimerPause(std::uint64_t /*pauseTime*/, std::uint64_t endTime) {
        battleEndTime_ = std::max(battleEndTime_, endTime);
        isTimerEnabled_ = false;
    }
    void TimerStop() { isTimerEnabled_ = false; }

private:
    std::uint64_t battleEndTime_ = 0, limitTime_ = 0;
    bool isTimerEnabled_ = false;
};

}  // namespace Norwend::Zoz
