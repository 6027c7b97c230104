#include "UITutorialMenuBase.h"
#include "core/Constants.h"
#include "engine/ComponentType.h"
#include "engine/Widget.h"
#include "ui/features/story/UIMainStoryContent.h"
#include "ui/features/story/UIStoryStartEndWindow.h"
#include "ui/features/story/UIStoryWindow.h"
#include "ui/widgets/FindButton.h"
#include "ui/windows/WindowManager.h"

// A chapter has ended: where its reward waits.
class UITutorialStoryQuestReward : public UITutorialMenuBase {
public:
    UITutorialStoryQuestReward()
        : UITutorialMenuBase(Norwend::Models::UserFlagKey::IndexTutorialStoryQuestReward, Seen::OnceClosed) {}

private:
    Routine Teach() override;
};
COMPONENT(UITutorialStoryQuestReward);

Routine UITutorialStoryQuestReward::Teach() {
    const auto chapter = WindowManager::GetWindow<UIStoryStartEndWindow>(WindowIndex::StoryStartEndWindow);
    if (!chapter || !chapter->IsOpen())
        GiveUp("no chapter has ended");
    chapter->EndEffect();
    const ScreenWishes hidden{WindowIndex::StoryStartEndWindow}, nothing;
    co_await PlayDrama(0, hidden);
    co_await Press("UIStoryStartEndWindow.OnClickOpenStoryWindow", "DIC_TUTORIAL_STORY_QUEST_REWARD_10");
    co_await AwaitWindow(WindowIndex::StoryWindow);
    const auto stories = WindowManager::GetWindow<UIStoryWindow>(WindowIndex::StoryWindow);
    const auto* cell = stories ? stories->mainStoryContent->GetClearCell() : nullptr;
    if (!cell)
        GiveUp("no reward waits");
    const auto chests = FindButtons(cell->GetObject(), "UIMainStoryCell.OnClickRewardButton");
    if (chests.empty())
        GiveUp("the chapter has no chest");
    co_await Press(chests.front()->GetObject(), "DIC_TUTORIAL_STORY_QUEST_REWARD_20");
    co_await AwaitWindow(WindowIndex::QuestReward);
    co_await UntilPlayerCloses(WindowIndex::QuestReward);
    co_await PlayDrama(1, nothing);
}
