#include "NorwendBattleAchievementDetailWindow.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/KVBAchievementData.h"
#include "masterdata/KVBAchievementRewardData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "ui/features/inventory/ItemDetails.h"
#include "ui/features/norwendbattle/lobby/UINorwendBattlePlayerBadge.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Zoz;

COMPONENT(UINorwendBattleAchievementDetailListCell);
COMPONENT(NorwendBattleAchievementDetailWindow);

void UINorwendBattleAchievementDetailListCell::Setup(const Reward& reward, ChallengeState state) {
    reward_ = reward;
    clearCountLabel->text = FormatText(TextOf("DIC_KVB_ACHIEVEMENT_MENU_ITEM_COUNT_FORMAT"), reward->clearValue);
    UIUtility::SetActive(challengingEffect, state == ChallengeState::Challenging);
    UIUtility::SetActive(statusLabel, state == ChallengeState::Challenging);
    UIUtility::SetActive(clearedFilter, state == ChallengeState::Cleared);
    UIUtility::SetActive(rewardStackedItemIcon, reward->rewardItemCode != 0);
    if (reward->rewardItemCode)
        rewardStackedItemIcon->SetupWithReceiveCount(ItemTableHelper::GetItemData(reward->rewardItemCode, true),
                                                     reward->rewardItemCount);
    UIUtility::SetActive(playerBadge, reward->rewardBadgeCode != 0);
    playerBadge->Setup(reward->rewardBadgeCode);
}
void UINorwendBattleAchievementDetailListCell::OnClickIcon() {
    ItemDetails::OpenAsReward(ItemTableHelper::GetItemData(reward_->rewardItemCode, true),
                              static_cast<int>(reward_->rewardItemCount));
}

void NorwendBattleAchievementDetailWindow::Setup(const Norwend::Models::NorwendBattleAchievementInfo& info) {
    using State = Cell::ChallengeState;
    achievementLabel->text = info.AchievementData->name.Str();
    descriptionLabel->text = info.AchievementData->description.Str();
    std::vector<Cell::Reward> steps(info.RewardDataList.rbegin(), info.RewardDataList.rend());
    const auto isCleared = [count = info.CurrentCount](const Cell::Reward& step) { return step->clearValue <= count; };
    const auto cleared = std::find_if(steps.begin(), steps.end(), isCleared);
    const Cell::Reward current = cleared == steps.begin() ? nullptr : *std::prev(cleared);
    const auto row = static_cast<std::size_t>(cleared - steps.begin());
    rows_.Show(*tableView, rewardCellTemplate, steps, [=](Cell& cell, const Cell::Reward& step) {
        cell.Setup(step, step == current ? State::Challenging : isCleared(step) ? State::Cleared : State::Unchallenged);
    });
    if (current)
        rows_.Focus(row - 1);
}
