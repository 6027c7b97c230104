/*
 * Announces that a chapter begins or ends. SetupStart and SetupEnd both run the shared Setup for
 * titles, hero, rewards and the looping effect, and then settle which marks and buttons show. The
 * player's choice is left in the public IsStart. The way to the hero's stories closes the window
 * and goes on in a routine of the window manager, which waits until drama, event scene and loading
 * are over.
 */
#include "UIStoryStartEndWindow.h"

#include <algorithm>

#include "UIEventSceneMenu.h"
#include "UIStoryRestrictionDetailWindow.h"
#include "UIStoryWindow.h"
#include "app/NorwendSceneManager.h"
#include "core/constants/EffectID.h"
#include "core/constants/UserFlagKey.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Label.h"
#include "engine/Until.h"
#include "field/scene/FieldScene.h"
#include "field/scene/FieldStories.h"
#include "masterdata/CharacterData.h"
#include "masterdata/CharacterStoryData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Quests.h"
#include "models/UITextAnalysis.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserFlagModel.h"
#include "models/story/StoryMode.h"
#include "models/story/StoryModel.h"
#include "tutorial/TutorialManager.h"
#include "ui/features/quest/UIQuestRewards.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRequest.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Norwend::EffectID;

COMPONENT(UIStoryStartEndWindow);

void UIStoryStartEndWindow::OnShown() {
    WindowBase::OnShown();
    WindowManager::Close(WindowIndex::ChatWindow);
}
void UIStoryStartEndWindow::OnHidden() {
    WindowBase::OnHidden();
    EndEffect();
}

void UIStoryStartEndWindow::Setup(const Story& story, const char* titleKey, bool hasRewards, int effect) {
    // Only the address is kept, so the row must live as long as the clicks that read it.
    story_ = &story;
    // Clears the choice of an earlier use, since closing by cancel doesn't touch it.
    IsStart = false;
    titleLabel->text = TextOf(titleKey);
    storyTitle->text = UITextAnalysis::Analysis(story.title.Str());
    const auto hero = CharacterTableHelper::GetBaseCharacterData(story.baseCharacterCode);
    characterName->text = ItemInventoryModel::NameOf(OrEmpty(hero));
    if (hero)
        characterIcon->Setup(*hero);
    rewards->Setup(QuestRewardTableHelper::GetRewards(hasRewards ? story.storyRewardCode : 0));
    details_.End();  // of the chapter before, whose icons are these
    // Opening a reward's details ends the looping effect as well, not only hiding the window.
    for (auto* icon : rewards->GetObject().FindAllBelow<UIItemDataIcon>())
        details_.Add(icon->OnOpenDetailWindowAction, this, &UIStoryStartEndWindow::EndEffect);
    effect_.PlayOnScreen({.id = effect, .loop = true, .target = GetObject()});
}
// Around its title, wherever that stands: some chapters have no reward to show.
void UIStoryStartEndWindow::OnLateFrame() {
    if (auto* effect = effect_.Get())
        effect->GetObject().SetPosition(titleLabel->GetObject().Position());
}
void UIStoryStartEndWindow::SetupStart(const Story& story, OPEN_STATUS status) {
    Setup(story, "DIC_STORY_START_TITLE", true, EffectID::StoryStartEffect);
    const auto& rules = story.regulationIdList;
    const bool isShared = story.synchronousFlagIndex != 0;
    UIUtility::SetActive(rewardMessage, false);
    UIUtility::SetActive(regulationMark,
                         std::any_of(rules.begin(), rules.end(), [](std::uint64_t id) { return id != 0; }));
    UIUtility::SetActive(restrictionArea, isShared);
    const bool canDecline = status == OPEN_STATUS::YESNO;
    // With YES, start shows and cancel doesn't, even for a shared story. With YESNO, cancel shows,
    // and start goes only if the story is shared and IsSyncStory holds: index 0 shows both
    // buttons, index 4 with IsSyncStory true shows cancel alone.
    UIUtility::SetActive(startButton, !canDecline || !(isShared && StoryModel::IsSyncStory(story)));
    UIUtility::SetActive(cancelButton, canDecline);
    UIUtility::SetActive(endOpenButton, false);
}
// What it brings waits until its battles are won.
void UIStoryStartEndWindow::SetupEnd(const Story& story) {
    // One answer settles both the rewards and the message; if it is false, Setup looks up reward
    // code 0 in place of the story's own.
    const bool isComplete = StoryModel::IsBattleComplete(story.code);
    Setup(story, "DIC_STORY_END_TITLE", isComplete, EffectID::StoryEndEffect);
    UIUtility::SetActive(rewardMessage, true);
    rewardMessage->text = TextOf(isComplete ? "DIC_STORY_RECEIVE_INFORMATION" : "DIC_STORY_UNRECEIVED_INFORMATION");
    UIUtility::SetActive(regulationMark, false);
    UIUtility::SetActive(restrictionArea, false);
    UIUtility::SetActive(startButton, false);
    UIUtility::SetActive(cancelButton, true);
    UIUtility::SetActive(endOpenButton, true);
    const auto taught = GameSettingsHelper::GetTutorialStoryQuestCodeList();
    if (Contains(taught, story.code))
        TutorialManager::StartMenuTutorial(UserFlagKey::IndexTutorialStoryQuestReward);
}

void UIStoryStartEndWindow::OnClickStart() {
    // Set before Close, so that whatever runs on closing already finds the answer.
    IsStart = true;
    Close();
}

// ---- All chapters of the hero

bool UIStoryStartEndWindow::IsChapterGoingOn() {
    // Field and scene manager may be absent; a missing one counts as not busy.
    const auto field = FieldScene::GetInstance();
    const auto scenes = NorwendSceneManager::GetInstance();
    return StoryMode::IsDramaMode || (field && field->Stories->IsPlayingEventScene()) ||
           (scenes && scenes->IsLoading());
}
// Once the scene is over, whose loading screen would cover them. He doesn't have to see its rest.
static Routine OpenStoriesAfterwards(Ptr<const NorwendData::CharacterData> hero) {
    // Two waits, as the second condition is wider: drama mode ends first, then the menu, if there
    // is one, skips the rest, and only when event scene and loading are over too do the stories
    // open.
    co_await Until([] { return !StoryMode::IsDramaMode; });
    if (const auto menu = WindowManager::GetWindow<UIEventSceneMenu>())
        menu->Skip();
    co_await Until([] { return !UIStoryStartEndWindow::IsChapterGoingOn(); });
    UIStoryWindow::OpenStoryWindow(*hero);
}
void UIStoryStartEndWindow::OnClickOpenStoryWindow() {
    Close();
    // The window manager runs the routine because this window is closing. The hero is passed
    // along, so the routine needs nothing of story_.
    if (const auto hero = story_ ? CharacterTableHelper::GetBaseCharacterData(story_->baseCharacterCode) : nullptr)
        WindowManager::GetInstance()->Start(OpenStoriesAfterwards(hero));
}
void UIStoryStartEndWindow::OnClickRestrictionDetail() {
    UIStoryRestrictionDetailWindow::OpenRestrictionWindow(*story_);
}
