/*
 * Keeps a list of the windows that want the shared background, and closes it when the last one
 * leaves.
 */
#include "NorwendBattleBackGroundMenu.h"

#include "engine/ComponentType.h"
#include "ui/windows/WindowManager.h"

COMPONENT(NorwendBattleBackGroundMenu);

void NorwendBattleBackGroundMenu::ShowBackgroundForWindow(const WindowBase& window) {
    // Removing first keeps each window listed once, so one hide suffices.
    std::erase(windows, &window);
    windows.emplace_back(&window);
    WindowManager::CreateAndOpen(WindowIndex::NorwendBattleBackGroundMenu);
}
void NorwendBattleBackGroundMenu::HideBackgroundForWindow(const WindowBase& window) {
    // Also drops references to windows that are gone.
    std::erase_if(windows, [&](const auto& one) { return !one || one == &window; });
    if (windows.empty())
        WindowManager::Close(WindowIndex::NorwendBattleBackGroundMenu);
}
