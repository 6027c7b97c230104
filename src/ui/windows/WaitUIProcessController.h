#pragma once
#include "WindowBase.h"
#include "core/Instances.h"

// Lets battles, event scenes and the like wait until the player has closed the story, the quest and the result windows.
class WaitUIProcessController : public ComponentInstance<WaitUIProcessController> {
public:
    static constexpr float scanTimeInterval = 0.2f;

    // `caller` is the one window that isn't waited for.
    void SetAction(const Callback<>& endCallback, std::optional<WindowIndex> caller = {});
    Routine WaitForNextProcessStart(std::optional<WindowIndex> caller = {});
    bool IsEnabledBattleStart() const;
    bool WaitingCloseWindow() const { return waitingCloseWindow_; }

    // An event begins: all windows of the field go, but its menu and, if asked, the game menu.
    static void CloseWindowsWhenEventStart(bool gameMenuSkip);

private:
    void OnWake() override { SetInstance(this); }
    void OnRemoved() override { RemoveInstance(); }
    Routine WaitForClose(Callback<> endCallback, std::optional<WindowIndex> caller);
    bool waitingCloseWindow_ = false;
};
