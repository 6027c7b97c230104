#include "RewardIcons.h"

#include "masterdata/lookups/Items.h"
#include "ui/features/lottery/UILotteryResultItemCell.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

void ShowRewardIcons(const BoundList<UIItemDataIcon>& icons,
                     const std::vector<Norwend::Network::mission_protocol::stack_item_struct>& rewards) {
    for (std::size_t i = 0; i < icons.size(); ++i) {
        const bool isThere = i < rewards.size() && rewards[i].itemcode && rewards[i].count;
        UIUtility::SetActive(icons[i], isThere);
        if (isThere)
            UILotteryResultItemCell::ShowItem(
                icons[i], Norwend::Zoz::ItemTableHelper::GetItemData(rewards[i].itemcode, true), rewards[i].count);
    }
}
