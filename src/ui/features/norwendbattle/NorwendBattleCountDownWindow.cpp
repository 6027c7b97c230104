/*
 * Opens a window that counts whole seconds down under a title, then reports back and closes
 * itself. The static opener hands its arguments to the new window, which runs the count as a
 * routine.
 */
#include "NorwendBattleCountDownWindow.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Until.h"
#include "ui/windows/WindowManager.h"

COMPONENT(NorwendBattleCountDownWindow);

void NorwendBattleCountDownWindow::OpenStartCountDown(std::int64_t timeLeft, const std::string& title,
                                                      const Callback<>& onFinished) {
    // Captures by value, so the title and callback do not depend on the caller's variables.
    WindowManager::CreateAndOpen<NorwendBattleCountDownWindow>(
        [=](NorwendBattleCountDownWindow& window) { window.StartCountDown(timeLeft, title, onFinished); });
}
void NorwendBattleCountDownWindow::StartCountDown(std::int64_t timeLeft, const std::string& title,
                                                  const Callback<>& onFinished) {
    titleLabel->text = title;
    // Ends a count that is still running, as two would write to the same label and both call back.
    countDown_.Stop();
    countDown_ = Start(CountDown(timeLeft, onFinished));
}
Routine NorwendBattleCountDownWindow::CountDown(std::int64_t timeLeft, Callback<> onFinished) {
    // 3 shows 3, 2 and 1 for a second each; 0 or less goes straight to the callback.
    for (; timeLeft > 0; --timeLeft) {
        timeLabel->text = std::to_string(timeLeft);
        co_await Seconds(1);
    }
    onFinished();
    Close();
}
