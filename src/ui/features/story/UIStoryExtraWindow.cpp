/*
 * Shows what a story has left: battles to fight again, their cost and count, its rewards and its
 * chest. SetUp fills everything from one story info, and the chest cell hands a click back to the
 * window, which asks the model for the bounty. When the model reports a reward, the window runs
 * SetUp again with the story it kept, so counts and chest are looked up anew.
 */
#include "UIStoryExtraWindow.h"

#include "UIRetryBattleListWindow.h"
#include "devtools/debugmenu/FeatureGallery.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/BattleTableData.h"
#include "masterdata/CharacterStoryBattleData.h"
#include "masterdata/CharacterStoryData.h"
#include "masterdata/NorwendDatabasePartial2.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Quests.h"
#include "models/UITextAnalysis.h"
#include "ui/features/quest/UIQuestRewards.h"
#include "ui/widgets/ShowCost.h"
#include "ui/widgets/TreasureChest.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

COMPONENT(UIStoryRewardCell);
COMPONENT(UIStoryExtraWindow);

void UIStoryRewardCell::SetUp(const Story& info) {
    story_ = info;
    const Chest state = StoryModel::ChestOf(info);
    chest->Show(state);
    // Grey only while Closed: in the other states a click goes through, and OnClickChest drops
    // those that aren't Waiting.
    WhyGrey::EnableButton(tresureBoxButton, state != Chest::Closed, "DIC_WHY_STORY_REWARD");
}

void UIStoryExtraWindow::OpenStoryExtraWindow(const Story& info) {
    WindowManager::CreateAndOpen<UIStoryExtraWindow>([info](UIStoryExtraWindow& window) { window.SetUp(info); });
}
void UIStoryExtraWindow::OnShown() {
    WindowBase::OnShown();
    Follow(StoryModel::Get().OnReceiveCharacterStoryRewardInfo, &UIStoryExtraWindow::OnReward);
}

void UIStoryExtraWindow::SetUp(const Story& info) {
    story_ = info;
    const auto& row = *info.StoryData;
    const auto battles = StoryModel::GetRetryBattleList(row.code).value_or(StoryModel::Battles());
    const auto all = OrEmpty(Tables().PartialData2).CharacterStoryBattleTable.Find(row.code);
    descriptionLabel->text = UITextAnalysis::Analysis(row.description.Str());
    // The first battle sets the price shown: 0 with no battles or with isNoNeedStamina set,
    // otherwise its costStamina, such as 10.
    ShowCost(*costLabel, battles.empty() || battles.front()->isNoNeedStamina ? 0 : battles.front()->costStamina);
    countLabel->text = std::to_string(battles.size());
    maxCountLabel->text = std::to_string(all.size());
    WhyGrey::EnableButton(executeButton, !battles.empty(), "DIC_WHY_NO_FIGHTS");
    rewards->Setup(QuestRewardTableHelper::GetRewards(row.storyRewardCode));
    rewardCell->OnClickAction = {this, &UIStoryExtraWindow::OnClickChest};
    rewardCell->SetUp(info);
}
void UIStoryExtraWindow::OnClickChest(const Story& info) {
    if (StoryModel::ChestOf(info) == Chest::Waiting)
        StoryModel::Get().SendStoryGetBounty(info.StoryData->code);
}
void UIStoryExtraWindow::OnReward() {
    // SetUp assigns story_ while it still reads its argument, so it gets a copy rather than a
    // reference into story_ itself.
    if (story_)
        SetUp(Story(*story_));
}
void UIStoryExtraWindow::OnClickExecute() {
    UIRetryBattleListWindow::OpenFor(story_->StoryData->code);
}

static const FeatureGallery::Row kExtra{
    "What a story still has", [] {
        // Opens the window for the first battle row whose story can be found and stops there; with
        // none, nothing opens.
        for (const auto& battle : AllRows(OrEmpty(Tables().PartialData2).CharacterStoryBattleTable))
            if (const auto row = CharacterStoryTableHelper::GetCharacterStory(battle->storyCode))
                return UIStoryExtraWindow::OpenStoryExtraWindow(
                    {*row, StoryModel::GetStoryProgressValue(row->baseCharacterCode)});
    }};
