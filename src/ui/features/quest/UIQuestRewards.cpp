#include "UIQuestRewards.h"

#include "UIQuestOrderRewardCell.h"
#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIQuestRewards);

// Cells are used again: entries of lists come round all the time.
void UIQuestRewards::Setup(const Rewards& rewards) {
    std::size_t used = 0;
    for (const auto& reward : rewards) {
        if (used == cells_.size())
            cells_.emplace_back(UIUtility::Instantiate(rewardTable, rewardCell));
        cells_[used++]->Setup(reward, true);
    }
    for (std::size_t i = used; i < cells_.size(); ++i)
        UIUtility::SetActive(cells_[i], false);
    UIUtility::SetActive(*this, used > 0);
    rewardTable->repositionNow = true;
}
