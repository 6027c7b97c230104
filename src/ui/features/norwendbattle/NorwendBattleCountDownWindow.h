/*
 * Declares the countdown window, which is started through its static opener.
 */
#pragma once
#include "ui/windows/WindowBase.h"

class Label;

// Counts the last seconds before something begins.
class NorwendBattleCountDownWindow : public WindowBase {
public:
    static void OpenStartCountDown(std::int64_t timeLeft, const std::string& title, const Callback<>& onFinished);

private:
    void StartCountDown(std::int64_t timeLeft, const std::string& title, const Callback<>& onFinished);
    // The callback comes by value because it is needed only after the last wait.
    Routine CountDown(std::int64_t timeLeft, Callback<> onFinished);

    Bound<Label> titleLabel{"titleLabel"}, timeLabel{"timeLabel"};
    // Kept so that a new start can stop the old count.
    RoutineHandle countDown_;
};
