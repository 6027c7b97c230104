// The windows that the game finds by name: those of the menus, the characters and the inventory.
#include "core/constants/WindowTag.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/hud/UIFieldMenu.h"
#include "ui/features/inventory/UIInventoryWindowBase.h"
#include "ui/features/menu/UIGameMenu.h"
#include "ui/windows/WaitUIProcessController.h"
#include "ui/windows/WayBack.h"
#include "ui/windows/WindowManager.h"

Ref<CharacterWindow> WindowManager::GetActiveCharacterWindow() {
    // A window that exists but is hidden counts as none, so callers get null for it.
    const auto window = GetWindow<CharacterWindow>();
    return window && window->IsShown() ? window : nullptr;
}

Ref<UIInventoryWindowBase> WindowManager::GetOpenedInventoryWindow() {
    // InventoryWindow is asked first and wins if both are open; for example, with only
    // AdvancedInventoryWindow open the first pass fails and the second returns it.
    for (const auto index : {WindowIndex::InventoryWindow, WindowIndex::AdvancedInventoryWindow})
        if (const auto window = GetWindow<UIInventoryWindowBase>(index); window && window->IsOpend())
            return window;
    return nullptr;
}

Ref<WindowBase> WindowManager::GetMainWindowOfGameMenu() {
    // Null without a game menu, and also while its optional MainWindow is empty, which is why that
    // is tested before it is dereferenced.
    const auto menu = GetWindow<UIGameMenu>();
    return menu && menu->MainWindow ? GetWindow(*menu->MainWindow) : nullptr;
}

void WindowManager::ShowFieldMenu(const WindowAction<UIFieldMenu>& onOpen) {
    PerformedToCreateAndWindow<UIFieldMenu>([onOpen](UIFieldMenu& menu) {
        // This has to come before the Close below: GetActiveCharacterWindow finds only a window
        // that is still shown, so afterwards there would be nothing to bar.
        if (const auto characters = GetActiveCharacterWindow())
            WayBack::Bar(*characters);
        Close({WindowIndex::CharacterWindow, WindowIndex::GameMenu});
        CloseHistoryIncludeWindows();
        WindowBase::OpenWnd(&menu);
        onOpen(menu);
    });
}

void WindowManager::ShowGameMenu(const WindowAction<UIGameMenu>& onOpen) {
    // Unlike ShowFieldMenu, this closes no other window before it opens the menu.
    PerformedToCreateAndWindow<UIGameMenu>([onOpen](UIGameMenu& menu) {
        WindowBase::OpenWnd(&menu);
        onOpen(menu);
    });
}

void WindowManager::ShowCharacterWindow(const WindowAction<CharacterWindow>& onOpen) {
    PerformedToCreateAndWindow<CharacterWindow>([onOpen](CharacterWindow& window) {
        window.Open();
        onOpen(window);
    });
}

void WaitUIProcessController::CloseWindowsWhenEventStart(bool gameMenuSkip) {
    WindowManager::GetOpenedWindows(WindowTag::Field, {}, [gameMenuSkip](WindowBase& window, WindowIndex) {
        // The field menu is always spared, the game menu only if gameMenuSkip is set; the other
        // windows found under the Field tag are barred and then closed, in the same order as in
        // ShowFieldMenu.
        if (dynamic_cast<UIFieldMenu*>(&window))
            return;
        if (gameMenuSkip && dynamic_cast<UIGameMenu*>(&window))
            return;
        WayBack::Bar(window);
        window.Close();
    });
}
