#pragma once
#include "core/NorwendBehaviour.h"
#include "core/RemainingTimeControl.h"
#include "engine/OrNull.h"

class Label;
class ProgressBar;

// By the keys that end in DH, HM and MS: days and hours, hours and minutes, or minutes and seconds.
std::string RemainingTimeText(const std::string& key, std::uint64_t seconds);
// By a key with places for hours, minutes and seconds.
std::string HoursMinutesSeconds(const std::string& key, std::uint64_t seconds);
// The same for what may end in many days, of which hours no longer matter: "20d left".
std::string TimeLeftText(const std::string& key, std::uint64_t seconds);
std::string CommonTimeText(std::uint64_t seconds);  // minutes and seconds, after the hours if there are any
std::string ClockText(std::uint64_t seconds);       // 1:05:03 or 59:03
std::string PhaseTimeText(std::uint64_t seconds);   // how long war or arena stay as they are; at last mere seconds

// Labels that count down to a point of the server's clock. Each has an action for the end, which runs once.
class CountdownLabel : public NorwendBehaviour {
public:
    bool InProgress = false;  // there was time left at the last look
    bool IsComplete() const { return remainingTimeCtrl.IsComplete(); }

protected:
    struct Rest {
        explicit Rest(double seconds);
        int Total, TotalDays, TotalHours, Hours, Minutes, Seconds;
    };
    void Begin(std::uint64_t completeTime, std::uint64_t totalSeconds);
    virtual void ShowRest(const Rest& rest) = 0;
    virtual void ShowEnd() = 0;

    Norwend::Zoz::RemainingTimeControl remainingTimeCtrl;

private:
    void OnFrame() override { remainingTimeCtrl.Update(); }
    void Refresh(double seconds);
};

// For whatever ends: offers, events, missions.
class UIRemainingTime : public CountdownLabel {
public:
    enum class FormatType { Common, PerPlayerEventEndTime, WeeklyMissionLimitTime, RegularEventMap };
    Bound<Label> TimeLabel{"timeLabel"};
    Callback<> OnExpired;

    void Set(std::uint64_t completeTime, FormatType format = FormatType::Common);

private:
    void ShowRest(const Rest& rest) override;
    void ShowEnd() override;
    FormatType formatType = FormatType::Common;
    std::string completeText;
};

struct UIRemainingTimeExtend {
    static void SafeSet(OrNull<UIRemainingTime> time, std::uint64_t completeTime,
                        UIRemainingTime::FormatType format = UIRemainingTime::FormatType::Common);
};

// How long something is being built, with a bar.
class UIEvolutionRemainingTime : public CountdownLabel {
public:
    Bound<ProgressBar> evolutionTimeBar{"evolutionTimeBar", Absent};
    Bound<Label> evolutionTimeLabel{"evolutionTimeLabel"};
    Callback<> evolutionComplete;

    void Set(std::uint64_t evolutionCompleteTime, std::uint64_t TotalSeconds) {
        Begin(evolutionCompleteTime, TotalSeconds);
    }

private:
    void OnWake() override { ShowEnd(); }
    void ShowRest(const Rest& rest) override;
    void ShowEnd() override;
};

// When a facility can be played with again.
class UIRouletteRemainingTime : public CountdownLabel {
public:
    Bound<Label> timeLabel{"timeLabel"};
    Callback<> complete;

    void Set(std::uint64_t rouletteCompleteTime, std::uint64_t TotalSeconds) {
        Begin(rouletteCompleteTime, TotalSeconds);
    }

private:
    void ShowRest(const Rest& rest) override;
    void ShowEnd() override;
};
