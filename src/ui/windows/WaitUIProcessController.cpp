#include "WaitUIProcessController.h"

#include "WindowManager.h"
#include "direction/events/EventSceneManager.h"
#include "engine/ComponentType.h"

using Game::NewResources::EntryOf;

COMPONENT(WaitUIProcessController);

static bool IsAnyOpen(std::optional<WindowIndex> caller) {
    for (const WindowIndex index : Game::NewResources::AllWindows())
        if (EntryOf(index).waitOrder && index != caller)
            if (const auto window = WindowManager::GetWindow(index); window && window->IsOpen())
                return true;
    return false;
}

void WaitUIProcessController::SetAction(const Callback<>& endCallback, std::optional<WindowIndex> caller) {
    Start(WaitForClose(endCallback, caller));
}

// What a scene has waited for ends with its windows: nothing of it comes at the title.
Routine WaitUIProcessController::WaitForClose(Callback<> endCallback, std::optional<WindowIndex> caller) {
    const Ref<WindowManager> windows = WindowManager::GetInstance();
    while (IsAnyOpen(caller)) {
        waitingCloseWindow_ = true;
        co_await Seconds(scanTimeInterval);
    }
    waitingCloseWindow_ = false;
    if (windows || windows.WasNeverSet())
        endCallback();
}

Routine WaitUIProcessController::WaitForNextProcessStart(std::optional<WindowIndex> caller) {
    while (IsAnyOpen(caller)) {
        waitingCloseWindow_ = true;
        co_await NextFrame();
    }
    waitingCloseWindow_ = false;
}

bool WaitUIProcessController::IsEnabledBattleStart() const {
    return !IsAnyOpen({}) && !EventSceneManager::IsEvent();
}
