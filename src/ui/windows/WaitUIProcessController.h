#pragma once
#include "WindowBase.h"
#include "core/Instances.h"

// Lets battles, event scenes and the like wait until the player has closed the story, the quest and the result windows.
class WaitUIProcessController : public ComponentInstance<WaitUIProcessController> {
public:
    // Whoever is going to open such a window, but lets something else be seen first, keeps one until it is open.
    class Announced {
    public:
        Announced() { ++count_; }
        Announced(const Announced&) = delete;
        ~Announced() { --count_; }
        static bool IsAny() { return count_ > 0; }

    private:
        static inline int count_ = 0;
    };

    static constexpr float scanTimeInterval = 0.2f;

    // `caller` is the one window that isn't waited for.
    void SetAction(const Callback<>& endCallback, std::optional<WindowIndex> caller = {});
    Routine WaitForNextProcessStart(std::optional<WindowIndex> caller = {});
    bool IsEnabledBattleStart() const;
    static bool IsAnythingToRead();  // any such window is open
    // The same, also for what has been announced.
    Routine WaitForAnnounced(std::optional<WindowIndex> caller = {});
    bool WaitingCloseWindow() const { return waitingCloseWindow_; }

    // An event begins: all windows of the field go, but its menu and, if asked, the game menu.
    static void CloseWindowsWhenEventStart(bool gameMenuSkip);

private:
    void OnWake() override { SetInstance(this); }
    void OnRemoved() override { RemoveInstance(); }
    Routine WaitForClose(Callback<> endCallback, std::optional<WindowIndex> caller);
    bool waitingCloseWindow_ = false;
};
