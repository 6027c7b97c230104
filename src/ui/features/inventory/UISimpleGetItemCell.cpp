#include "UISimpleGetItemCell.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "masterdata/DataUtility.h"
#include "masterdata/lookups/Items.h"
#include "protocol/enum_item_code_token.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Zoz;
using Token = Norwend::Network::mission_protocol::enum_item_code_token;

COMPONENT(UISimpleGetItemCell);

void UISimpleGetItemCell::Setup(std::uint64_t itemCode, std::uint32_t itemCount) {
    ItemData = ItemTableHelper::GetItemData(itemCode, true);
    ItemCount = static_cast<int>(itemCount);
    const bool isKnown = static_cast<bool>(ItemData);
    if (isKnown) {
        const auto token = DataUtility::ToCodeToken(itemCode);
        itemIcon->ShowAnimaBackground = token == Token::anima;
        itemIcon->ShowAnima2Background = token == Token::anima2 && !ItemTableHelper::GetStackItem(itemCode);
        itemIcon->SetupWithPossessionCount(ItemData, itemCount);
    } else {
        itemIcon->Clear();
    }
    if (selectCollider)
        selectCollider->SetEnabled(isKnown);
    UIUtility::SetActive(filter, !isKnown);
}

void UISimpleGetItemCell::OnClickCell() {
    if (IsEnableClick)
        onClickCell(*this);
}
