/*
 * Walks the player through the guide book as a coroutine: an opening scene, the book opened from
 * the facility, its pages one after another with a scene for each, then an optional quest request
 * and a closing scene. Teach is the frame and awaits Read, which does the pressing, so the book is
 * closed again before the quest is asked for. Scenes 0 to 4 play in that order.
 */
#include "core/constants/UserFlagKey.h"
#include "engine/ComponentType.h"
#include "engine/Toggle.h"
#include "engine/Until.h"
#include "masterdata/GameSettings.h"
#include "models/quest/QuestModel.h"
#include "ui/features/guide/UIAdventurerGuideWindow.h"
#include "ui/features/norwend/interior/UINorwendFacilityEdit.h"
#include "ui/features/tutorial/FacilityTutorial.h"
#include "ui/windows/WindowManager.h"

// The scholar aboard has a guide book for new adventurers, page by page.
class UIMenuAdventureGuideTutorial : public FacilityTutorial {
public:
    UIMenuAdventureGuideTutorial() : FacilityTutorial(Norwend::Models::UserFlagKey::IndexTutorialAdventureGuide) {}

private:
    Routine Teach() override;
    Routine Read();
};
COMPONENT(UIMenuAdventureGuideTutorial);

namespace {

struct OpenBook {  // it closes with the lesson
    ~OpenBook() { WindowManager::Close(WindowIndex::AdventurerGuideWindow); }
};

}  // namespace

Routine UIMenuAdventureGuideTutorial::Teach() {
    constexpr int kEnd = 4;
    ShowCore();
    co_await PlayDrama(0);
    co_await Read();
    const auto quest =
        Norwend::Zoz::GameSettings::Get<std::uint32_t>("END_TUTORIAL_ADVENTURE_GUIDE_ISSUE_QUEST", 0, "0");
    // A quest code of 0 sends no request; the pause and the closing scene follow all the same.
    if (quest)
        Norwend::Models::QuestModel::Get().SendOrderQuestRequest(quest);
    co_await Seconds(WaitSecond);
    co_await PlayDrama(kEnd);
}

Routine UIMenuAdventureGuideTutorial::Read() {
    // Stands before the first press, so the book is closed on whichever way Read is left.
    const OpenBook open;
    co_await Press("FacilityScholar.OnClickAdventurerGuideOpen", "DIC_TUTORIAL_ADVENTURERGUIDE_10");
    co_await AwaitWindow(WindowIndex::AdventurerGuideWindow);
    const Ref<UIAdventurerGuideWindow> book(GetWindow<UIAdventurerGuideWindow>());
    book->ShowOwnPeople();
    co_await PlayDrama(1);
    co_await Press(book->travelPageTab->GetObject(), "DIC_TUTORIAL_ADVENTURERGUIDE_20");
    co_await PlayDrama(2);
    co_await Press(book->otherPageTab->GetObject(), "DIC_TUTORIAL_ADVENTURERGUIDE_30");
    co_await PlayDrama(3);
}
