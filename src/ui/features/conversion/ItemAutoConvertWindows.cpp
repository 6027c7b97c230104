#include "ItemAutoConvertWindows.h"

#include "UIItemAutoConvertCompleteWindow.h"
#include "UIItemAutoConvertWarningWindow.h"
#include "core/GameTime.h"
#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "masterdata/ItemAutoConvertData.h"
#include "masterdata/lookups/Items.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIRemainingTime.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIItemAutoConvertCell);
COMPONENT(UIItemAutoConvertWindowBase);
COMPONENT(UIItemAutoConvertWarningWindow);
COMPONENT(UIItemAutoConvertCompleteWindow);

using namespace Norwend::Models;
using namespace Norwend::Zoz;

static void ShowItem(UIItemDataIcon& icon, std::uint64_t code) {
    icon.Setup(ItemTableHelper::GetItemData(code, true));
}

void UIItemAutoConvertCell::Setup(const Info& info) {
    const auto& [from, to] = std::tie(info.ConvertStruct.src, info.ConvertStruct.dst);
    titleLabel->text = info.ConvertData->title.Str();
    itemCountLabel->text = AmountText(from.count);
    ShowItem(*itemIcon, from.itemcode);
    if (convertedItemIcon)
        ShowItem(*convertedItemIcon, to.itemcode);
    UIUtility::SetLabelText(convertedItemCountLabel, AmountText(to.count));
    const bool hasDate = info.ConvertData->convertDate != DateTime();
    UIUtility::SetActive(remainingTime, hasDate);
    if (remainingTime && hasDate)
        remainingTime->Set(static_cast<std::uint64_t>(
            Norwend::UnixTime::ConvertJapanTime(info.ConvertData->convertDate).ToUnixMilliseconds()));
}

void UIItemAutoConvertWindowBase::Setup(const Records& infos) {
    cells_.Show(tableView, cellTemplate, ItemAutoConvertModel::GetItemAutoConvertInfos(infos),
                [](UIItemAutoConvertCell& cell, const auto& info) { cell.Setup(info); });
}

// All of it has become the same thing: how many the player had, and has now.
void UIItemAutoConvertCompleteWindow::Setup(const Records& infos) {
    UIItemAutoConvertWindowBase::Setup(infos);
    if (infos.empty())
        return;
    const std::uint64_t code = infos[0].dst.itemcode;
    int total = 0;
    for (const auto& info : infos)
        if (info.dst.itemcode == code)
            total += static_cast<int>(info.dst.count);
    const int owned = ItemInventoryModel::Get().GetPossessionCount(code);
    ShowItem(*beforeConvertedItemIcon, code);
    ShowItem(*afterConvertedItemIcon, code);
    beforeTotalConvertedItemCountLabel->text = AmountText(owned - total);
    afterTotalConvertedItemCountLabel->text = AmountText(owned);
}
