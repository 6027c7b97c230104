/*
 * Fills the table with a cell for each promised reward, hides the whole object when there are
 * none, and requests a new layout.
 */
#include "UIQuestRewards.h"

#include "UIQuestOrderRewardCell.h"
#include "engine/ComponentType.h"
#include "engine/Grid.h"

COMPONENT(UIQuestRewards);

void UIQuestRewards::Setup(const Rewards& rewards) {
    cells_.Show(rewardTable, rewardCell, rewards,
                [](UIQuestOrderRewardCell& cell, const auto& reward) { cell.Setup(reward, true); });
    UIUtility::SetActive(*this, !rewards.empty());
    rewardTable->repositionNow = true;
}
