/*
 * Guides the player from the game menu to the entry for duels, plays scenes 1 and 2 of the
 * configured drama there, and then closes the facility view and the menu. The hub is awaited
 * before its entry is looked up, and the duel menu before the scenes start, so the steps can't
 * change places.
 */
#include "engine/ComponentType.h"
#include "masterdata/ColosseumPopMessageData.h"
#include "ui/features/colosseum/UIColosseumPopupMenuWindow.h"
#include "ui/features/tutorial/UITutorialMenuBase.h"
#include "ui/windows/WindowManager.h"

// Where duels are fought.
class UITutorialDuel : public UITutorialMenuBase {
private:
    Routine Teach() override;
    Setting<int> dramaId{"dramaId"};
};
COMPONENT(UITutorialDuel);

Routine UITutorialDuel::Teach() {
    using Window = UIColosseumPopupMenuWindow;
    co_await OpenGameMenu("DIC_TUTORIAL_DUEL_10");
    co_await Press("UIGameMenu.OnClickColosseum", "DIC_TUTORIAL_DUEL_20", -200);
    co_await AwaitWindow(WindowIndex::ColosseumPopupMenuWindow);
    auto& hub = GetWindow<Window>();
    co_await Press(hub.EntryOf(Window::DisplayType::Duel).GetObject(), "DIC_TUTORIAL_DUEL_30", -200);
    co_await AwaitWindow(WindowIndex::ColosseumMenu);
    co_await PlayDrama(dramaId, 1);
    co_await PlayDrama(dramaId, 2);
    WindowManager::Close({WindowIndex::NorwendFacilityEdit, WindowIndex::GameMenu});
}
