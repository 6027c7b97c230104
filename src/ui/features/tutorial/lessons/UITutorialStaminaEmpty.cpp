/*
 * Opens the game menu, then the character window on its team formation, and plays one drama over
 * it. Each window is awaited before the next step, and menu tutorials stay disabled until the
 * drama is over.
 */
#include "core/constants/UserFlagKey.h"
#include "engine/ComponentType.h"
#include "engine/FlagHold.h"
#include "tutorial/TutorialManager.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/menu/UIGameMenu.h"
#include "ui/features/tutorial/UITutorialMenuBase.h"
#include "ui/windows/WindowManager.h"

using Norwend::Zoz::TutorialManager;

// Nobody has any strength left: others may go in their place.
class UITutorialStaminaEmpty : public UITutorialMenuBase {
public:
    UITutorialStaminaEmpty()
        : UITutorialMenuBase(Norwend::Models::UserFlagKey::IndexTutorialStaminaEmpty, Seen::OnceClosed) {}

private:
    Routine Teach() override;
};
COMPONENT(UITutorialStaminaEmpty);

Routine UITutorialStaminaEmpty::Teach() {
    const FlagHold noOther(TutorialManager::DisableMenuTutorial);
    WindowManager::ShowGameMenu([](UIGameMenu& menu) { menu.OpenMainWindow(); });
    co_await AwaitWindow(WindowIndex::GameMenu);
    // The callback is given the window itself, so the formation is chosen without a separate
    // lookup that could come back null.
    WindowManager::ShowCharacterWindow([](CharacterWindow& window) { window.ToggleToTeamFormation(false, 0); });
    co_await AwaitWindow(WindowIndex::CharacterWindow);
    co_await Seconds(WaitSecond);
    co_await PlayDrama(0);
}
