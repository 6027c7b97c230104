#include "WaitUIProcessController.h"

#include "WindowManager.h"
#include "direction/cutscenes/CutsceneManager.h"
#include "direction/events/EventSceneManager.h"
#include "engine/ComponentType.h"
#include "engine/Until.h"

using Game::NewResources::EntryOf;

COMPONENT(WaitUIProcessController);

static bool IsAnyOpen(std::optional<WindowIndex> caller) {
    for (const WindowIndex index : Game::NewResources::AllWindows())
        if (EntryOf(index).waitOrder && index != caller)
            if (const auto window = WindowManager::GetWindow(index); window && window->IsOpen())
                return true;
    return false;
}
static bool IsInStory() {
    return EventSceneManager::IsEvent() || Norwend::Zoz::CutsceneManager::IsPlaying();
}

void WaitUIProcessController::SetAction(const Callback<>& endCallback, std::optional<WindowIndex> caller) {
    Start(WaitForClose(endCallback, caller));
}

// What a scene has waited for ends with its windows: nothing of it comes at the title. Nor does anything open in the
// middle of a story, where it would be hidden.
Routine WaitUIProcessController::WaitForClose(Callback<> endCallback, std::optional<WindowIndex> caller) {
    const Ref<WindowManager> windows = WindowManager::GetInstance();
    while (IsAnyOpen(caller) || IsInStory()) {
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

Routine WaitUIProcessController::WaitForAnnounced(std::optional<WindowIndex> caller) {
    constexpr double kPatience = 20;  // with one that never comes
    co_await Until([=] { return !Announced::IsAny() || IsAnyOpen(caller); }, kPatience);
    co_await WaitForNextProcessStart(caller);
}

bool WaitUIProcessController::IsAnythingToRead() {
    return IsAnyOpen({});
}
bool WaitUIProcessController::IsEnabledBattleStart() const {
    return !IsAnyOpen({}) && !IsInStory();
}
