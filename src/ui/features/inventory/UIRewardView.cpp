/*
 * Shows one reward in one of two child widgets and hides the other: the honor cell if the code's
 * token is title, the item icon for other nonzero codes.
 */
#include "UIRewardView.h"

#include "ItemDetails.h"
#include "engine/ComponentType.h"
#include "masterdata/DataUtility.h"
#include "masterdata/lookups/Items.h"
#include "protocol/enum_item_code_token.h"
#include "ui/widgets/UIHonorCell.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIRewardView);

using namespace Norwend::Zoz;
using Token = Norwend::Network::mission_protocol::enum_item_code_token;

void UIRewardView::Setup(std::uint64_t itemCode, std::uint32_t count) {
    const bool isTitle = DataUtility::ToCodeToken(itemCode) == Token::title;
    UIUtility::SetActive(rewardHonor, isTitle);
    UIUtility::SetActive(rewardStackedItemIcon, itemCode && !isTitle);
    if (isTitle)
        return rewardHonor->Setup(itemCode);
    auto& icon = *rewardStackedItemIcon;
    icon.SetupWithReceiveCount(ItemTableHelper::GetItemData(itemCode, true), count);
    // The code is captured by value and looked up again at the touch; if that finds no item,
    // nothing opens.
    icon.onClick.Set(&icon, [itemCode] {
        if (const auto item = ItemTableHelper::GetItemData(itemCode))
            ItemDetails::OpenAsReward(item);
    });
}
