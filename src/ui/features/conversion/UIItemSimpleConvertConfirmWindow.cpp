#include "UIItemSimpleConvertConfirmWindow.h"

#include <algorithm>
#include <cstdlib>

#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/ItemSimpleConvertData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "models/conversion/ItemSimpleConvertModel.h"
#include "models/inventory/InventoryNews.h"
#include "ui/features/inventory/UIInventoryCellBase.h"
#include "ui/windows/WhyGrey.h"

COMPONENT(UIConvertItemInfo);
COMPONENT(UIItemSimpleConvertConfirmWindow);

using namespace Norwend::Models;
using namespace Norwend::Zoz;

void UIConvertItemInfo::Setup(std::uint64_t itemCode, int diffCount) {
    const int owned = ItemInventoryModel::Get().GetPossessionCount(itemCode);
    const auto item = ItemTableHelper::GetItemData(itemCode, true);
    itemNameLabel->text = item.Name.Str();
    UIInventoryCellBase::ShowIcon(*itemIcon, {.Data = item});
    beforeCountLabel->text = AmountText(owned);
    afterCountLabel->text = AmountText(std::max(owned + diffCount, 0));
    diffCountLabel->text = FormatText(TextOf("DIC_CMN_NUMBER_FORMAT1"), std::abs(diffCount));
}

void UIItemSimpleConvertConfirmWindow::Setup(const NorwendData::ItemSimpleConvertData& data) {
    data_ = &data;
    beforeItemInfo->Setup(data.beforeItemCode, -static_cast<int>(data.beforeItemCount));
    afterItemInfo->Setup(data.afterItemCode, static_cast<int>(data.afterItemCount));
    WhyGrey::EnableButton(convertButton,
                          ItemInventoryModel::Get().HasEnoughItem(data.beforeItemCode, data.beforeItemCount),
                          "DIC_WHY_LACKING");
}
// The result is shown once the inventory has it.
Routine UIItemSimpleConvertConfirmWindow::Convert() {
    const auto answer =
        ItemSimpleConvertModel::RequestItemSimpleConvert({{data_->beforeItemCode, data_->beforeItemCount}});
    const InventoryNews news(answer, &ItemInventoryModel::OnUpdateStackItemInventoryInfo);
    co_await answer;
    if (!answer.Worked() || std::get<2>(*answer).empty())
        co_return;
    co_await news;
    ItemSimpleConvertModel::ShowResult(std::get<2>(*answer).front());
}
void UIItemSimpleConvertConfirmWindow::OnClickClose() {
    Close();
    ItemSimpleConvertModel::OpenSimpleConvertSelectWindow();
}
