/*
 * Shows one story for one hero. Open creates the window and fills it through SetUp, which hands
 * the story's code to StoryModel and offers the log only when the story's reward was received.
 */
#include "UICrossStoryDetailWindow.h"

#include "StoryScenes.h"
#include "UIStorySummary.h"
#include "engine/ComponentType.h"
#include "masterdata/CharacterStoryData.h"
#include "masterdata/lookups/Norwend.h"
#include "models/library/CharacterLibraryModel.h"
#include "models/story/StoryModel.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

COMPONENT(UICrossStoryDetailWindow);

void UICrossStoryDetailWindow::Open(const Hero& hero, const Story& story) {
    WindowManager::CreateAndOpen<UICrossStoryDetailWindow>(
        [hero, story = Ptr<const Story>(&story)](UICrossStoryDetailWindow& window) { window.SetUp(hero, *story); });
}
void UICrossStoryDetailWindow::SetUp(const Hero& hero, const Story& story) {
    // Kept as a pointer for PlayLog, so the story must outlive the window.
    story_ = &story;
    StoryModel::Get().CheckCorossStory(story.code);
    icon->Set(hero.Data.Icon);
    summary->Setup(story, {this, [this] { Close(); }});
    const bool isTold = StoryModel::IsReceivedReward(story);
    UIUtility::SetActive(logButton, isTold);
    UIUtility::SetActive(untoldLabel, !isTold);
}
void UICrossStoryDetailWindow::PlayLog() {
    // A story without a talk row, or a moment when replay isn't possible, makes the click do
    // nothing.
    const auto talk = NorwendFacilityTalkTableHelper::GetNorwendFacilityTalkDataByStoryCode(story_->code);
    if (talk && StoryScenes::CanReplay())
        Start(StoryScenes::Replay(talk));
}
