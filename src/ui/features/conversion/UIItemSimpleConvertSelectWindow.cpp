#include "UIItemSimpleConvertSelectWindow.h"

#include "UIItemSimpleConvertConfirmWindow.h"
#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/ItemSimpleConvertData.h"
#include "masterdata/lookups/Items.h"
#include "models/conversion/ItemSimpleConvertModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIItemSimpleConvertSelectCell);
COMPONENT(UIItemSimpleConvertSelectWindow);

using namespace Norwend::Models;

void UIItemSimpleConvertSelectCell::Setup(const NorwendData::ItemSimpleConvertData& data) {
    convertData_ = &data;
    const auto item = Norwend::Zoz::ItemTableHelper::GetItemData(data.beforeItemCode, true);
    itemNameLabel->text = item.Name.Str();
    itemDescriptionLabel->text = item.Description.Str();
    itemCountLabel->text = AmountText(ItemInventoryModel::Get().GetPossessionCount(data.beforeItemCode));
    itemIcon->Setup(item);
}
void UIItemSimpleConvertSelectCell::OnClickConvertButton() {
    using Window = UIItemSimpleConvertConfirmWindow;
    WindowManager::Close(WindowIndex::ItemSimpleConvertSelectWindow);
    WindowManager::CreateAndOpen<Window>([data = convertData_](Window& window) { window.Setup(*data); });
}

void UIItemSimpleConvertSelectWindow::Setup() {
    const auto rows = ItemSimpleConvertModel::GetConvertibleItemArray();
    UIUtility::SetActive(notHaveConvertibleItemObj, rows.empty());
    cells_.Show(tableView, cellTemplate, rows,
                [](UIItemSimpleConvertSelectCell& cell, const auto& row) { cell.Setup(*row); });
}
