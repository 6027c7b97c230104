#include "ScreenCommands.h"

#include "app/NorwendSceneManager.h"
#include "direction/events/EventSceneSystem.h"
#include "direction/events/SceneSurroundings.h"
#include "engine/Until.h"
#include "ui/features/story/UIEventSceneMenu.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;

namespace EventScene {

// ---- The loading screen

Routine PlayLoading::TimeStopProcess() {
    const auto scenes = NorwendSceneManager::GetInstance();
    if (!scenes)
        co_return;
    CurrentSystem().Outermost().IsLoadingShown = true;
    co_await scenes->FadeAndPlayLoading(NorwendSceneManager::GameSceneType::Field, true);
}

Routine EndLoading::TimeStopProcess() {
    if (isLast && CurrentSystem().ParentEvent)
        co_return;
    co_await SceneSurroundings::ClearScreen();
    CurrentSystem().Outermost().IsLoadingShown = false;
}

// ---- The menu of the scene

Routine FlashCommand::Play(const char* clip) {
    const auto menu = WindowManager::GetWindow<UIEventSceneMenu>();
    if (!menu || !menu->IsOpen())
        co_return;
    isOver_ = false;
    const Callback<> onComplete(this, [this] { isOver_ = true; });
    menu->PlayFlash(clip, onComplete);
    co_await Until([&] { return isOver_ || !menu || !menu->IsOpen(); });
}

Routine OpenEventMenu::InitializeCommand() {
    constexpr float kPatience = 10;
    WindowManager::PerformedToCreateAndWindow<UIEventSceneMenu>(
        Callback<UIEventSceneMenu&>(this, [this](UIEventSceneMenu& menu) { Menu = menu; }));
    co_await Until([this] { return static_cast<bool>(Menu); }, kPatience);
    if (Menu) {
        Menu->Set(CurrentSystem());
        WindowManager::RemoveTemporarilyHideWindow(WindowIndex::EventSceneMenu);
    }
}
void OpenEventMenu::GiveBack() {
    if (const auto menu = std::exchange(Menu, nullptr))
        menu->Remove(CurrentSystem());
}

// ---- The player

void UnableInteractive::OnEnable() {
    SceneSurroundings::SetInteractive(false);
}
void UnableInteractive::OnDisable() {
    if (!CurrentSystem().IsCommandRunnigInParent(GetCommand()))
        SceneSurroundings::SetInteractive(true);
}

}  // namespace EventScene
