/*
 * Carries news about event enemies from the model to the windows that list the enemies and their
 * missions. A window that isn't open is skipped. UpdateWindowsSoon refreshes both after a short
 * delay, through the same two methods.
 */
#include "core/ComponentExtensions.h"
#include "models/library/EventEnemyLibraryModel.h"
#include "ui/features/library/UIEventEnemyLibraryEnemyListWindow.h"
#include "ui/features/library/UIEventEnemyLibraryMissionListWindow.h"
#include "ui/windows/WindowManager.h"

namespace Norwend::Models {

void EventEnemyLibraryModel::UpdateEnemyListWindow(std::uint32_t eventCode) {
    const auto window = WindowManager::GetWindow<UIEventEnemyLibraryEnemyListWindow>();
    // The lookup may give null or a window that is closed; neither is refreshed.
    if (window && window->IsOpen())
        window->UpdateEnemyList(eventCode);
}
void EventEnemyLibraryModel::UpdateMissionListWindow(std::uint32_t eventCode, std::uint64_t baseCharacterCode,
                                                     std::uint32_t rarity) {
    const auto window = WindowManager::GetWindow<UIEventEnemyLibraryMissionListWindow>();
    if (window && window->IsOpen())
        window->UpdateMissionList(eventCode, baseCharacterCode, rarity);
}

void EventEnemyLibraryModel::UpdateWindowsSoon(std::uint32_t eventCode, std::uint64_t baseCharacterCode,
                                               std::uint32_t rarity) {
    constexpr float kMoment = 0.25f;
    // The codes are copied into the callback, which runs a quarter of a second later, and it is
    // tied to the window manager. Whether the windows are open is checked only then. Without a
    // manager nothing is scheduled.
    if (const auto windows = WindowManager::GetInstance())
        ComponentExtensions::Delay(*windows, kMoment, {windows.Get(), [=] {
                                                           UpdateEnemyListWindow(eventCode);
                                                           UpdateMissionListWindow(eventCode, baseCharacterCode,
                                                                                   rarity);
                                                       }});
}

}  // namespace Norwend::Models
