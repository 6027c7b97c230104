/*
 * Shows one chapter with its team rules, its chest and the buttons that fit its state. SetUp keeps
 * a copy of the story info, fills the summary and the rule cells, and leaves chest and buttons to
 * ShowButtons, which also runs alone when a reward arrives. The clicks work on that kept copy, so
 * SetUp has to come first: they replay the scene, go on to the quest or a warp point, ask for the
 * bounty, or list the stories it is tied to.
 */
#include "UIStoryLogWindow.h"

#include <algorithm>

#include "StoryScenes.h"
#include "UIStoryRestrictionDetailWindow.h"
#include "UIStorySummary.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "masterdata/CharacterStoryData.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/RegulationTeamTableData.h"
#include "masterdata/lookups/Battles.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/quest/QuestModel.h"
#include "models/quest/QuestTransitions.h"
#include "ui/features/formation/UIRegulationTeamFormationIcon.h"
#include "ui/features/map/UINorwendWarpWindow.h"
#include "ui/features/quest/UIQuestSummary.h"
#include "ui/widgets/TreasureChest.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

COMPONENT(UIStoryLogRegulationCell);
COMPONENT(UIStoryLogWindow);

// ---- Who may come

// The first rule that can be hidden decides for all of them.
static bool IsHidden(const TeamRegulation::Rules& rules) {
    // Takes the first rule with hideRegulationFlag and ignores later ones: with flags false, true,
    // true the second one's openDramaFlag decides. No such rule means nothing is hidden.
    const auto first =
        std::find_if(rules.begin(), rules.end(), [](const auto& rule) { return rule->hideRegulationFlag; });
    return first != rules.end() && !StoryModel::IsClearedRegulationOpenDramaFlag((*first)->openDramaFlag);
}
void UIStoryLogRegulationCell::SetUpTeamFormation(std::uint64_t regulationId) {
    // An id of 0 switches the whole cell off, but the steps below still run for it.
    UIUtility::SetActive(*this, regulationId != 0);
    const TeamRegulation regulation(RegulationTeamTableHelper::GetRegulationTeamData(regulationId));
    const bool isHidden = IsHidden(regulation.GetRules());
    UIUtility::SetActive(members, !isHidden);
    UIUtility::SetActive(hiddenLabel, isHidden);
    UIRegulationTeamFormationIcon::Show(regulation, places, {});
}

// ---- The chapter

void UIStoryLogWindow::OpenStoryLogWindow(const Story& info) {
    WindowManager::CreateAndOpen<UIStoryLogWindow>([info](UIStoryLogWindow& window) { window.SetUp(info); });
}
void UIStoryLogWindow::OnShown() {
    WindowBase::OnShown();
    Follow(StoryModel::Get().OnReceiveCharacterStoryRewardInfo, &UIStoryLogWindow::OnReceiveCharacterStoryReward);
}
void UIStoryLogWindow::SetUp(const Story& info) {
    story_ = info;
    const auto& row = *info.StoryData;
    summary->Setup(row, {this, [this] { Close(); }});
    UIUtility::SetActive(restrictionArea, row.synchronousFlagIndex != 0);
    // Goes by the cells, not by the ids, so that each cell is set and none is left as it was.
    for (std::size_t i = 0; i < regulationcellList.size(); ++i)
        regulationcellList[i].SetUpTeamFormation(row.regulationIdList.Get(i));
    ShowButtons();
}

// Some may see the scene before they have come so far: those who have a certain character.
static bool CanRead(const CharacterStoryInfo& story) {
    const auto owners = OrEmpty(Tables().PartialData).CharacterStoryLogReleaseTable.Find(story.StoryData->code);
    // With no owners listed any_of is false, so then only a cleared story can be read.
    return story.IsCleared || std::any_of(owners.begin(), owners.end(), [](std::uint64_t code) {
               return ItemInventoryModel::Get().HasCharacterByBaseCode(code);
           });
}
void UIStoryLogWindow::ShowButtons() {
    // Asked afresh on each call, unlike IsCleared and IsProgress, which come from the copy made in
    // SetUp.
    const Chest state = StoryModel::ChestOf(*story_);
    UIUtility::SetActive(chest, story_->StoryData->storyRewardCode != 0);
    chest->Show(state);
    UIUtility::SetActive(rewardButton, state == Chest::Waiting && story_->StoryData->storyRewardCode);
    UIUtility::SetActive(readLogButton, story_->StoryData->logCutSceneCode && CanRead(*story_));
    UIUtility::SetActive(progressButton, !story_->IsCleared);
    WhyGrey::EnableButton(progressButton, story_->IsProgress, "DIC_WHY_CHAPTERS");
}
void UIStoryLogWindow::OnReceiveCharacterStoryReward() {
    if (story_)
        ShowButtons();
}

// ---- What the player can do

void UIStoryLogWindow::OnClickReadLog() {
    if (StoryScenes::CanReplay())
        Start(StoryScenes::Replay(story_->StoryData->logCutSceneCode));
}
void UIStoryLogWindow::OnClickProgress() {
    if (!StoryScenes::CanReplay())
        return;
    const auto quest = StoryModel::GetQuest(*story_->StoryData);
    // Without a quest there is nothing to activate, so the player gets the warp window and this
    // one stays open.
    if (!quest)
        return UINorwendWarpWindow::OpenNorwendWarpWindow(story_->StoryData->warpPoint,
                                                          UINorwendWarpWindow::eTitleType::Normal, true);
    Close();
    QuestModel::Get().SendActiveQuestRequest(quest->Code());
    // The transition is the fallback: it runs only where LeaveFor returns false.
    if (!UIQuestSummary::LeaveFor(quest))
        QuestTransitions::ExcuteQuestTransitionProcess(QuestTransitions::GetQuestTransitionType(*quest), *quest);
}
void UIStoryLogWindow::OnClickGetReward() {
    // The chest isn't checked here: ShowButtons shows this button only while the chest is Waiting
    // and the story has a reward code.
    StoryModel::Get().SendStoryGetBounty(story_->StoryData->code);
}
void UIStoryLogWindow::OnClickRestrictionDetailButton() {
    UIStoryRestrictionDetailWindow::OpenRestrictionWindow(*story_->StoryData);
}
