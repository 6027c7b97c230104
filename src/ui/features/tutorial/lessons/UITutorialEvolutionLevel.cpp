/*
 * Shows the player how a character evolves: it plays a scene, opens the character window on the
 * one that UIFieldMenu names, turns to the evolution page, and has evolve and OK pressed. It is
 * one routine from start to end, and without such a character it stops before anything is shown.
 */
#include "core/constants/UserFlagKey.h"
#include "engine/ComponentType.h"
#include "engine/FlagHold.h"
#include "engine/Until.h"
#include "masterdata/CharacterData.h"
#include "tutorial/TutorialManager.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/character/CharacterWindowLists.h"
#include "ui/features/character/UICharacterEvolution.h"
#include "ui/features/hud/UIFieldMenu.h"
#include "ui/features/tutorial/UITutorialMenuBase.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

using Norwend::Zoz::TutorialManager;
using Key = Norwend::Models::UserFlagKey;

// Somebody has grown enough to become more than he was.
class UITutorialEvolutionLevel : public UITutorialMenuBase {
public:
    UITutorialEvolutionLevel() : UITutorialMenuBase(Key::IndexTutorialEvolutionLevel, Seen::OnceOpened) {}

private:
    Routine Teach() override;
};
COMPONENT(UITutorialEvolutionLevel);

Routine UITutorialEvolutionLevel::Teach() {
    const auto hero = UIFieldMenu::EvolutionLevelChara();
    if (!hero)
        co_return;
    const FlagHold noOther(TutorialManager::DisableMenuTutorial);
    co_await PlayDrama(0);
    WindowManager::ShowCharacterWindow();
    co_await AwaitWindow(WindowIndex::CharacterWindow);
    const auto window = WindowManager::GetActiveCharacterWindow();
    window->lists->ChangeSelectCharacter(hero->Data->baseCharacterCode);
    co_await Seconds(WaitSecond);
    window->ToggleToCharacterEvolutionTab(false);
    // The wait ends also when the window is gone, since the page could then never appear. That is
    // why window is tested again below.
    co_await Await([&] { return !window || window->GetUICharacterEvolution(); });
    co_await PlayDrama(TutorialManager::GetMenuDramaId(Key::IndexTutorialMenuCharaEvolution), 0);
    // The scene of this other lesson has just been played as part of this one, so its key is ended
    // here as well.
    TutorialManager::SendTutorialEnd(Key::IndexTutorialMenuCharaEvolution);
    if (!window || !window->GetUICharacterEvolution()->isEvoluable())
        co_return;
    co_await Press("UICharacterEvolution.OnClickEvolve", "DIC_TUTORIAL_EVOLUTION_LEVEL_10", -250);
    co_await PressOk();
    Dim(0);  // an outfit may have to be decided on
    // Holds the lesson open until no common dialog is left.
    co_await Until([] { return !CommonDialogManager::IsCommonDialogOpened(); });
}
