/*
 * Waits on UntilAllIsTold, plays one drama and then opens the character window on its skill info
 * tab, with menu tutorials disabled throughout.
 */
#include "core/constants/UserFlagKey.h"
#include "engine/ComponentType.h"
#include "engine/FlagHold.h"
#include "tutorial/TutorialManager.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/tutorial/UITutorialMenuBase.h"
#include "ui/windows/WindowManager.h"

using Norwend::Zoz::TutorialManager;

// The first facility that makes skills stronger stands aboard.
class UITutorialSkillStrengthening : public UITutorialMenuBase {
public:
    UITutorialSkillStrengthening()
        : UITutorialMenuBase(Norwend::Models::UserFlagKey::IndexTutorialSkillStrengthening, Seen::OnceOpened) {}

private:
    Routine Teach() override;
};
COMPONENT(UITutorialSkillStrengthening);

Routine UITutorialSkillStrengthening::Teach() {
    // Lives until the coroutine ends, so the flag also covers the character window opened after
    // the drama.
    const FlagHold noOther(TutorialManager::DisableMenuTutorial);
    co_await UntilAllIsTold();
    co_await PlayDrama(0);
    WindowManager::ShowCharacterWindow();
    co_await AwaitWindow(WindowIndex::CharacterWindow);
    // Looked up after the wait; a null window merely skips the change of tab.
    if (const auto window = WindowManager::GetActiveCharacterWindow())
        window->ToggleToSkillInfoTab();
}
