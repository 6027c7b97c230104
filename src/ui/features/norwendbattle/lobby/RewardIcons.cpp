/*
 * Fills a fixed row of icons from a list of rewards, hides the icons without one, and lets a click
 * open the item's details.
 */
#include "RewardIcons.h"

#include "masterdata/lookups/Items.h"
#include "ui/features/inventory/ItemDetails.h"
#include "ui/features/lottery/UILotteryResultItemCell.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

void ShowRewardIcons(const BoundList<UIItemDataIcon>& icons,
                     const std::vector<Norwend::Network::mission_protocol::stack_item_struct>& rewards) {
    for (std::size_t i = 0; i < icons.size(); ++i) {
        // Places aren't closed up: if the second of three rewards has a count of 0, the second
        // icon is hidden and the third stays where it is.
        const bool isThere = i < rewards.size() && rewards[i].itemcode && rewards[i].count;
        UIUtility::SetActive(icons[i], isThere);
        if (!isThere)
            continue;
        const auto item = Norwend::Zoz::ItemTableHelper::GetItemData(rewards[i].itemcode, true);
        const auto count = rewards[i].count;
        UILotteryResultItemCell::ShowItem(icons[i], item, count);
        // Copies item and count, as the click comes after these locals are gone.
        icons[i].onClick.Set(&icons[i], [=] { ItemDetails::OpenAsReward(item, static_cast<int>(count)); });
    }
}
