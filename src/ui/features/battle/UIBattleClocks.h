#pragma once
#include "core/NorwendBehaviour.h"

class Label;
class UIAreaRemainTime;
namespace Norwend::Zoz {
class BossBattleTimer;
}

// The clocks of a battle. Each shows minutes and seconds, and only while there is something to count.
class UIBattleClock : public NorwendBehaviour {
protected:
    void OnShown() override { Hide(); }
    void ShowSeconds(std::uint64_t seconds, const char* formatKey);
    void Hide();

private:
    virtual void Refresh() = 0;  // five times a second
    void OnFrame() override;

    Bound<SceneObject> timerContainer{"timerContainer"};
    Bound<Label> timerLabel{"timerLabel"};
    float wait_ = 0;
};

// How long the battle may last, in its last three minutes, unless the place's own time is shown.
class UIBattleLimitTime : public UIBattleClock {
public:
    void DeactivateTimer();  // until the server tells another limit

private:
    static constexpr std::uint64_t TIMER_VISIBLE_SECONDS = 180;
    void OnShown() override;
    void TimerStart(std::uint64_t limitTime);
    void Refresh() override;
    Bound<UIAreaRemainTime> remainTime{"remainTime", Absent};
    std::uint64_t limitTime_ = 0;  // milliseconds of the battle's clock; 0: none
    bool isVisible_ = false;
};

// What is left of the time against a boss of the day or of an area.
class UIBattleDailyBossTimer : public UIBattleClock {
    void OnShown() override;
    void Refresh() override;
    static std::uint64_t RemainingSeconds(const Norwend::Zoz::BossBattleTimer& timer);
    bool isRunning_ = false;
};

// How long a battle in a tower has lasted.
class UIBattleTowerElapsedTime : public UIBattleClock {
    void OnShown() override;
    void Refresh() override;
};
