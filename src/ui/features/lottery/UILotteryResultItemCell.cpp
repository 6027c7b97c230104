#include "UILotteryResultItemCell.h"

#include "engine/ComponentType.h"
#include "engine/Sprite.h"
#include "masterdata/DataUtility.h"
#include "masterdata/lookups/Items.h"
#include "protocol/enum_item_code_token.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Zoz;
using Token = Norwend::Network::mission_protocol::enum_item_code_token;

COMPONENT(UILotteryResultItemCell);

void UILotteryResultItemCell::Setup(std::uint64_t itemCode, std::uint32_t count, bool showRarity, bool hasExtraBonus) {
    itemCode_ = itemCode;
    ItemData = ItemTableHelper::GetItemData(itemCode);
    const bool isKnown = static_cast<bool>(ItemData);
    if (tapArea)
        tapArea->SetEnabled(isKnown);
    UIUtility::SetActive(filter, !isKnown);
    UIUtility::SetActive(extraBonusRoot, isKnown && hasExtraBonus);
    if (!isKnown)
        return icon->Clear();
    ShowItem(*icon, ItemData, count);
    icon->ShowRarity = showRarity;
}
void UILotteryResultItemCell::ShowItem(UIItemDataIcon& icon, const NorwendData::INorwendItemData& item,
                                       std::uint32_t count) {
    const std::int32_t token = DataUtility::ToCodeToken(item.Code);
    icon.ShowAnimaBackground = token == Token::anima;
    icon.ShowAnima2Background = token == Token::anima2;
    icon.ShowBackground = token != Token::anima && token != Token::anima2;
    icon.SetupWithReceiveCount(item, count);
    icon.ShowReceiveCount = count > 1;
}
void UILotteryResultItemCell::OnClickCell() {
    if (IsEnableClick)
        OnTapCell(itemCode_);
}
