#include "UIQuestOrderRewardCell.h"

#include "UIQuestDetailIcon.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/DataUtility.h"
#include "masterdata/QuestRewardData.h"
#include "masterdata/StoryRewardData.h"
#include "masterdata/lookups/Items.h"
#include "models/inventory/StackItemInventoryInfo.h"
#include "protocol/enum_item_code_token.h"

using Norwend::Network::mission_protocol::enum_item_code_token;
using Norwend::Zoz::DataUtility;
using Norwend::Zoz::ItemTableHelper;

COMPONENT(UIQuestOrderRewardCell);
COMPONENT(UIQuestRewardCell);

void UIQuestOrderRewardCell::Setup(const NorwendData::QuestRewardData& reward, bool isReceive) {
    GetObject().SetActive(true);
    uiIcon->Setup(ItemTableHelper::GetItemData(reward.itemCode, true), reward.count, isReceive);
}
void UIQuestOrderRewardCell::Setup(const NorwendData::StoryRewardData& reward) {
    GetObject().SetActive(true);
    uiIcon->Setup(ItemTableHelper::GetItemData(reward.itemCode, true), reward.minCount, true);
}
void UIQuestOrderRewardCell::Setup(const Norwend::Models::StackItemInventoryInfo& info) {
    GetObject().SetActive(true);
    uiIcon->Setup(ItemTableHelper::GetItemData(info.ItemCode, true), info.Count, true);
}

void UIQuestRewardCell::Setup(std::uint64_t itemCode, std::uint32_t count) {
    const auto item = ItemTableHelper::GetItemData(itemCode, true);
    icon->Setup(item, count, true);
    const bool isCard = DataUtility::ToCodeToken(itemCode) == enum_item_code_token::card;  // of somebody
    nameLabel->text = isCard ? FormatText("Card: {0}", item.Name) : item.Name.Str();
    GetObject().SetActive(true);
}
