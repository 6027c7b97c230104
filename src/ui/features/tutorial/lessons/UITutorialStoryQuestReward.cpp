/*
 * Takes the player from the window of an ended chapter to its reward chest. Teach first makes sure
 * that window is open, lets ComeHome stop the drama and wait out the chapter, and only then
 * speaks. From there it follows the button into the story window, finds the cell and its first
 * chest, and plays the closing drama once the player has closed the reward. Without a window, cell
 * or chest it gives up.
 */
#include "core/constants/UserFlagKey.h"
#include "engine/ComponentType.h"
#include "engine/Until.h"
#include "engine/Widget.h"
#include "ui/features/drama/UIDrama.h"
#include "ui/features/story/UIMainStoryContent.h"
#include "ui/features/story/UIStoryStartEndWindow.h"
#include "ui/features/story/UIStoryWindow.h"
#include "ui/features/tutorial/UITutorialMenuBase.h"
#include "ui/widgets/FindButton.h"
#include "ui/windows/WindowManager.h"

// A chapter has ended: where its reward waits.
class UITutorialStoryQuestReward : public UITutorialMenuBase {
public:
    UITutorialStoryQuestReward()
        : UITutorialMenuBase(Norwend::Models::UserFlagKey::IndexTutorialStoryQuestReward, Seen::OnceClosed) {}

private:
    Routine Teach() override;
    static Routine ComeHome(ScreenWishes hidden);
};
COMPONENT(UITutorialStoryQuestReward);

// The chapter has told everything, and whoever speaks before the field is back would be cut off.
Routine UITutorialStoryQuestReward::ComeHome(ScreenWishes hidden) {
    // This hold ends with ComeHome, which is why Teach hands the same wishes to PlayDrama again.
    ScreenHold screen;
    screen.Want(hidden);
    UIDrama::Stop();
    co_await Until([] { return !UIStoryStartEndWindow::IsChapterGoingOn(); });
}

Routine UITutorialStoryQuestReward::Teach() {
    const auto chapter = WindowManager::GetWindow<UIStoryStartEndWindow>();
    if (!chapter || !chapter->IsOpen())
        GiveUp("no chapter has ended");
    chapter->EndEffect();
    const ScreenWishes hidden{WindowIndex::StoryStartEndWindow};
    co_await ComeHome(hidden);
    co_await PlayDrama(0, hidden);
    constexpr float kAboveRewards = 400;
    co_await Press("UIStoryStartEndWindow.OnClickOpenStoryWindow", "DIC_TUTORIAL_STORY_QUEST_REWARD_10", kAboveRewards);
    co_await AwaitWindow(WindowIndex::StoryWindow);
    const auto* cell = GetWindow<UIStoryWindow>().mainStoryContent->GetClearCell();
    if (!cell)
        GiveUp("no reward waits");
    // cell is a plain pointer, so it is used here, before the next wait gives the story window
    // time to change its cells.
    const auto chests = FindButtons(cell->GetObject(), "UIMainStoryCell.OnClickRewardButton");
    if (chests.empty())
        GiveUp("the chapter has no chest");
    co_await Press(chests.front()->GetObject(), "DIC_TUTORIAL_STORY_QUEST_REWARD_20");
    co_await AwaitWindow(WindowIndex::QuestReward);
    co_await UntilPlayerCloses(WindowIndex::QuestReward);
    co_await PlayDrama(1);
}
