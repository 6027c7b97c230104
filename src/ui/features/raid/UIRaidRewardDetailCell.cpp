/*
 * Fills one reward row with its place or score text, up to as many items as it has icons, and a
 * mark if the row applies to the player. The overload with a reward code unpacks the code into
 * items and hands them to the other one.
 */
#include "UIRaidRewardDetailCell.h"

#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/TextFormat.h"
#include "masterdata/ItemCountData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Rewards.h"
#include "ui/features/inventory/ItemDetails.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIRaidRewardDetailCell);

using namespace Norwend::Zoz;

void UIRaidRewardDetailCell::Setup(const Items& items, std::uint32_t minRank, std::uint32_t maxRank,
                                   bool isApplicable) {
    // One place gets the single text and several get the range: 3 to 3 reads as 3, 4 to 10 as a
    // range.
    UIUtility::SetLabelText(
        rankNameLabel, minRank == maxRank ? FormatText(TextOf("DIC_RAID_HISTORY_RANKING_NOMBER"), minRank)
                                          : FormatText(TextOf("DIC_RAID_HISTORY_RANKING_RANGE"), minRank, maxRank));
    // Here minRank is taken as a score limit. Both labels are optional, so the same method serves
    // rows of places and rows of scores.
    UIUtility::SetLabelText(scoreNameLabel, AmountText(minRank) + TextOf("DIC_RAID_HISTORY_RANKING_SCORE"));
    std::size_t slot = 0;
    for (const auto& [code, count] : items) {
        // An empty code uses up no icon. With four icons and five valid items, the fifth is left
        // out.
        if (!code || slot == itemDataIcons.size())
            continue;
        auto& icon = itemDataIcons[slot++];
        icon.GetObject().SetActive(true);
        ItemDetails::ShowReward(icon, code, count);
    }
    // Cells may be filled again, so the icons left over are hidden to remove items of an earlier
    // row.
    for (; slot < itemDataIcons.size(); ++slot)
        itemDataIcons[slot].GetObject().SetActive(false);
    activeEffectOnject->SetActive(isApplicable);
}

void UIRaidRewardDetailCell::Setup(std::uint64_t rewardCode, std::uint32_t minRank, std::uint32_t maxRank,
                                   bool isApplicable) {
    Items items;
    for (const auto& item : RewardItems(rewardCode))
        items.emplace_back(item.code, item.count);
    Setup(items, minRank, maxRank, isApplicable);
}
