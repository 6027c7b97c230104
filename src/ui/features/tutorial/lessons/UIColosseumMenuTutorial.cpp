#include "engine/ComponentType.h"
#include "engine/FlagHold.h"
#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"
#include "models/colosseum/ColosseumMenuModel.h"
#include "tutorial/TutorialManager.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/colosseum/UIColosseumMenu.h"
#include "ui/features/colosseum/UIColosseumTeamFormation.h"
#include "ui/features/colosseum/UIColosseumTeamFormationCell.h"
#include "ui/features/formation/UICharacterCellTeamFormation.h"
#include "ui/features/tutorial/UITutorialMenuBase.h"
#include "ui/windows/WayBack.h"
#include "ui/windows/WindowManager.h"

using Norwend::Models::ColosseumMenuModel;
using Norwend::Zoz::TutorialManager;

// The first deck for the colosseum. Whoever has one begins at once. Whoever puts it off is back where he came from.
class UIColosseumMenuTutorial : public UITutorialMenuBase {
private:
    Routine Teach() override;
    bool CanBePutOff() const override { return true; }
    void Close() override;
    Routine MakeDeck();
    Routine PutOne(Ref<UIColosseumTeamFormation> editor);
    Setting<int> dramaId{"dramaId"};
};
COMPONENT(UIColosseumMenuTutorial);

static bool HasDeck() {
    const auto deck = ColosseumMenuModel::ActiveDeck();
    return deck && deck->GetCountCharacterExist() > 1;
}

void UIColosseumMenuTutorial::Close() {
    const bool goesBack = IsOpen() && IsPutOff();
    UITutorialMenuBase::Close();
    if (!goesBack)
        return;
    WayBack::GoOn(WindowIndex::CharacterWindow);  // which would lead to the lesson again
    const auto menu = WindowManager::GetWindow<UIColosseumMenu>();
    WindowManager::Close(WindowIndex::ColosseumMenu);
    if (const auto back = menu ? menu->BeforeLesson : nullptr)
        back();
}

Routine UIColosseumMenuTutorial::Teach() {
    const FlagHold noOthers(TutorialManager::DisableMenuTutorial);
    co_await AwaitWindow(WindowIndex::ColosseumMenu);
    co_await Await([] { return static_cast<bool>(ColosseumMenuModel::Get().ColosseumFormationInfo); });
    co_await PlayDrama(dramaId, 0);
    if (!HasDeck())
        co_await MakeDeck();
    co_await PlayDrama(dramaId, 1);
    co_await Press("UIColosseumMenu.OnClickVersusPersonStart", "DIC_TUTORIAL_COLOSSEUM_START");
}

// ---- The editor

static Ref<SceneObject> FreeCharacter(const UIColosseumTeamFormation& editor, std::string& name) {
    const auto* window = editor.GetObject().FindAbove<CharacterWindow>();
    for (const auto* cell : window->GetObject().FindAllBelow<UICharacterCellTeamFormation>())
        if (cell->IsShown() && cell->characterInfo && editor.PlaceOf(*cell->characterInfo) < 0) {
            name = cell->characterInfo->Name;
            return cell->GetObject();
        }
    return nullptr;
}
static Ref<SceneObject> FreePlace(const UIColosseumTeamFormation& editor) {
    for (const auto* cell : editor.GetObject().FindAllBelow<UIColosseumTeamFormationCell>())
        if (cell->IsShown() && !cell->character->IsActive())
            return cell->GetObject();
    return nullptr;
}

// The last one leads back to the menu.
Routine UIColosseumMenuTutorial::MakeDeck() {
    co_await Press("UIColosseumMenu.OnClickTeamEdit");
    co_await AwaitWindow(WindowIndex::CharacterWindow);
    Ref<UIColosseumTeamFormation> editor;
    co_await Await([&] {
        editor = GetWindow<CharacterWindow>().GetObject().FindBelow<UIColosseumTeamFormation>();
        return editor && editor->SelectedTeam();
    });
    co_await Seconds(WaitSecond);
    co_await PutOne(editor);
    WindowManager::Close(WindowIndex::CharacterWindow);
    co_await AwaitWindow(WindowIndex::ColosseumMenu);
}

// By hand; the others come by themselves.
Routine UIColosseumMenuTutorial::PutOne(Ref<UIColosseumTeamFormation> editor) {
    std::string name;
    const auto character = FreeCharacter(*editor, name);
    if (!character || !FreePlace(*editor))
        co_return;
    const std::string text = FormatText(Norwend::Zoz::TextOf("DIC_TUTORIAL_COLOSSEUM_CHARA_SELECT"), name);
    co_await Press(character, text);
    co_await Press(FreePlace(*editor), "DIC_TUTORIAL_COLOSSEUM_SLOT_SELECT");
    co_await Press("UIColosseumTeamFormation.OnClickAutoSetTeam", "DIC_TUTORIAL_COLOSSEUM_AUTO_SET_TEAM");
}
