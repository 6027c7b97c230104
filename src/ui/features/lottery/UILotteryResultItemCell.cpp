#include "UILotteryResultItemCell.h"

#include "engine/ComponentType.h"
#include "engine/Sprite.h"
#include "masterdata/lookups/Items.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Zoz;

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
    icon.SetupWithReceiveCount(item, count);
    icon.ShowReceiveCount = count > 1;
}
void UILotteryResultItemCell::OnClickCell() {
    if (IsEnableClick)
        OnTapCell(itemCode_);
}
