/*
 * Shows one goal as a tile, and answers a touch by claiming its reward or by opening its details.
 * SetUp fills in what stays the same and leaves the rest to ShowState, which runs again when the
 * tile is shown and when the model reports a change of this goal.
 */
#include "UIAdventurerGuideCell.h"

#include "GuideNews.h"
#include "UIAdventurerGuideDetailWindow.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/AdventurerGuideData.h"
#include "masterdata/QuestRewardData.h"
#include "models/guide/AdventurerGuideModel.h"
#include "ui/features/inventory/ItemDetails.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Models;

COMPONENT(UIAdventurerGuideCell);

void UIAdventurerGuideCell::SetUp(const Shared<Goal>& goal) {
    goal_ = goal;
    icon->Set(goal->Data->icon);
    titleLabel->text = AdventurerGuideModel::GetShortTitleText(goal->Data);
    const std::string aim = AdventurerGuideModel::GetTitleText(goal->Data);
    // The aim stays blank where it would only repeat the title.
    UIUtility::SetLabelText(aimLabel, aim == titleLabel->text.Get() ? "" : aim);
    const auto rewards = goal->GetRewardsData();
    UIUtility::SetActive(rewardIcon, !rewards.empty());
    // The tile has room for the first reward only; the detail window is given all of them.
    if (!rewards.empty())
        ItemDetails::ShowReward(*rewardIcon, rewards[0].itemCode, rewards[0].count);
    ShowState();
}
void UIAdventurerGuideCell::OnShown() {
    Follow(AdventurerGuideModel::Get().OnUpdateAdventurerInfo, &UIAdventurerGuideCell::OnUpdateGoal);
    if (goal_)
        ShowState();  // marks can't be set before
}
void UIAdventurerGuideCell::OnUpdateGoal(Goal& goal) {
    // Goals are compared by code, not by pointer, since ShowState may have replaced goal_ with a
    // newer object.
    if (goal_ && goal_->Data->code == goal.Data->code)
        ShowState();
}
void UIAdventurerGuideCell::ShowState() {
    goal_ = AdventurerGuideModel::Get().Newest(goal_);
    UIUtility::SetActive(receivedSprite, goal_->IsRewardRecived);
    UIUtility::SetActive(claimMark, goal_->CanRewardRecived());
    UIUtility::SetActive(receivedMark, goal_->IsRewardRecived);
    UIUtility::SetActive(aimLabel, !goal_->CanRewardRecived() && !goal_->IsRewardRecived);
    GuideNews{.hasNewGoal = goal_->IsShowNewBadge(), .hasReward = goal_->CanRewardRecived()}.ShowOn(GetObject());
}

void UIAdventurerGuideCell::OnClickCell() {
    goal_ = AdventurerGuideModel::Get().Newest(goal_);
    // A touch counts as looking whichever way it goes on, so the flag is set before the choice.
    goal_->SetAlreadyLookedFlag();
    if (goal_->CanRewardRecived())
        AdventurerGuideModel::Get().RequestAdventurerGuideBounty(goal_->Data->code);
    else
        UIAdventurerGuideDetailWindow::OpenAdventurerGuideDetailWindow(goal_);
}
