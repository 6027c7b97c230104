/*
 * Fills a cell from an item code and passes clicks on to onClickCell; a code without item data
 * gets a cleared icon, the filter over it and a disabled collider.
 */
#include "UISimpleGetItemCell.h"

#include "ItemDetails.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "masterdata/lookups/Items.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Zoz;

COMPONENT(UISimpleGetItemCell);

void UISimpleGetItemCell::Setup(std::uint64_t itemCode, std::uint32_t itemCount) {
    ItemData = ItemTableHelper::GetItemData(itemCode, true);
    ItemCount = static_cast<int>(itemCount);
    const bool isKnown = static_cast<bool>(ItemData);
    if (isKnown)
        itemIcon->SetupWithPossessionCount(ItemData, itemCount);
    else
        itemIcon->Clear();
    UIUtility::SetLabelText(nameLabel, ItemDetails::NameOf(ItemData));
    // The collider is bound as Absent and may be missing, so it is checked before use.
    if (selectCollider)
        selectCollider->SetEnabled(isKnown);
    UIUtility::SetActive(filter, !isKnown);
}

void UISimpleGetItemCell::OnClickCell() {
    if (IsEnableClick)
        onClickCell(*this);
}
