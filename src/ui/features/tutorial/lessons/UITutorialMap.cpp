/*
 * Walks the player to the large map and back in a single routine, with a drama before, between and
 * after the two presses. The large map has to be in view while the second drama is played, so
 * another routine runs beside the first one to bring it back.
 */
#include "core/constants/UserFlagKey.h"
#include "engine/ComponentType.h"
#include "engine/Until.h"
#include "models/story/StoryMode.h"
#include "ui/features/tutorial/UITutorialMenuBase.h"
#include "ui/windows/WaitUIProcessController.h"
#include "ui/windows/WindowManager.h"

// The small map leads to the large one, and that back.
class UITutorialMap : public UITutorialMenuBase {
public:
    UITutorialMap() : UITutorialMenuBase(Norwend::Models::UserFlagKey::IndexTutorialMap, Seen::OnceClosed) {}

private:
    Routine Teach() override;
    Routine ShowExpandMapDuringDrama();
};
COMPONENT(UITutorialMap);

Routine UITutorialMap::Teach() {
    WaitUIProcessController::CloseWindowsWhenEventStart(false);
    WindowManager::Close({WindowIndex::GameMenu, WindowIndex::NorwendCharacterWindow});
    co_await PlayDrama(0);
    co_await Press("UIMiniMap.OnClickFrame", "DIC_TUTORIAL_MAP_10");
    co_await AwaitWindow(WindowIndex::ExpandMap);
    // Started, not awaited: it waits for the drama mode that the next line brings about, so
    // awaiting it here would hold up the very drama it needs.
    Start(ShowExpandMapDuringDrama());
    co_await PlayDrama(1);
    co_await Press("UIExpandMap.OnClickCloseButton", "DIC_TUTORIAL_MAP_20");
    co_await PlayDrama(2);
}
// It speaks of what the player sees.
Routine UITutorialMap::ShowExpandMapDuringDrama() {
    co_await Until([] { return StoryMode::IsDramaMode; });
    WindowManager::RemoveTemporarilyHideWindow(WindowIndex::ExpandMap);
}
