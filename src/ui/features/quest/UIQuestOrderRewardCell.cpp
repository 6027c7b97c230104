/*
 * Fills reward cells from differing kinds of reward data, each reduced to an item and a count for
 * the icon. Each Setup also switches its own object on, so a cell that was hidden shows again as
 * soon as it is filled.
 */
#include "UIQuestOrderRewardCell.h"

#include "UIQuestDetailIcon.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/QuestRewardData.h"
#include "masterdata/StoryRewardData.h"
#include "masterdata/lookups/Items.h"
#include "models/inventory/StackItemInventoryInfo.h"
#include "ui/features/inventory/ItemDetails.h"

using Norwend::Zoz::ItemTableHelper;

COMPONENT(UIQuestOrderRewardCell);
COMPONENT(UIQuestRewardCell);

void UIQuestOrderRewardCell::Setup(const NorwendData::QuestRewardData& reward, bool isReceive) {
    GetObject().SetActive(true);
    uiIcon->Setup(ItemTableHelper::GetItemData(reward.itemCode, true), reward.count, isReceive);
}
void UIQuestOrderRewardCell::Setup(const NorwendData::StoryRewardData& reward) {
    GetObject().SetActive(true);
    // The story's reward is given by its minCount, which is the number shown.
    uiIcon->Setup(ItemTableHelper::GetItemData(reward.itemCode, true), reward.minCount, true);
}
void UIQuestOrderRewardCell::Setup(const Norwend::Models::StackItemInventoryInfo& info) {
    GetObject().SetActive(true);
    uiIcon->Setup(ItemTableHelper::GetItemData(info.ItemCode, true), info.Count, true);
}

void UIQuestRewardCell::Setup(std::uint64_t itemCode, std::uint32_t count) {
    const auto item = ItemTableHelper::GetItemData(itemCode, true);
    icon->Setup(item, count, true);
    // The name comes from the same item as the icon, so the two cannot differ.
    nameLabel->text = ItemDetails::NameOf(item);
    GetObject().SetActive(true);
}
