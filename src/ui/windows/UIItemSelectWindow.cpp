/*
 * Lists those of the given items that the player owns and reports the one he chooses. Setup makes
 * a cell for each item with a count above zero and listens to it; a click goes from the cell to
 * OnSelectCell, which tells the window's listeners and closes. Closing drops rows and listeners,
 * so whoever opens the window again has to subscribe again.
 */
#include "UIItemSelectWindow.h"

#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "masterdata/TextOf.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

using NorwendData::INorwendItemData;

using Norwend::Zoz::TextOf;

COMPONENT(UIItemSelectCell);
COMPONENT(UIItemSelectWindow);

void UIItemSelectCell::Setup(const INorwendItemData& itemData, int possessionCount) {
    // Kept for the click, which raises the event with a copy of it, since choosing deletes the
    // rows and this cell with them.
    itemData_ = itemData;
    nameLabel->text = itemData.Name.Str();
    descriptionLabel->text = itemData.Description.Str();
    possessionCountLabel->text = AmountText(possessionCount);
    itemIcon->Setup(itemData);
}

void UIItemSelectWindow::Setup(const std::vector<INorwendItemData>& dataList, const std::string& descriptionMessage) {
    descriptionLabel->text =
        descriptionMessage.empty() ? TextOf("DIC_ITEM_SELECT_WINDOW_DESCRIPTION") : descriptionMessage;
    // Setup may be called on a window that still has rows; the new ones would otherwise be added
    // below them.
    DeleteRows();
    for (const auto& data : dataList) {
        const int count = Norwend::Models::ItemInventoryModel::Get().GetPossessionCount(data.Code);
        if (count <= 0)
            continue;
        auto& cell = *UIUtility::Instantiate(cellTable, cellTemplate);
        cell.GetObject().SetActive(true);
        cell.Setup(data, count);
        cell.OnSelectNotify.Add(this, &UIItemSelectWindow::OnSelectCell);
    }
    // Judged by the rows, not by dataList: three items with counts 2, 0 and 0 give one row, while
    // 0, 0 and 0 show the root for an empty list.
    const bool hasItems = !cellTable->GetObject().Children().empty();
    UIUtility::SetActive(existItemRoot, hasItems);
    UIUtility::SetActive(unExistItemRoot, !hasItems);
    // The rows get their places first, so that the scroll view is reset against the new layout.
    cellTable->Reposition();
    scrollView->ResetPosition();
}

void UIItemSelectWindow::DeleteRows() {
    // A list of its own, so that deleting rows doesn't disturb the loop.
    const auto rows = cellTable->GetObject().Children();
    for (auto* row : rows)
        UIUtility::DeleteObject(row);
}

void UIItemSelectWindow::OnSelectCell(const INorwendItemData& data) {
    // Before Close, which clears the listeners; the other way round nobody would hear of the
    // choice.
    OnSelectItemNotify.Raise(data);
    Close();
}

// The back handler comes through here too, so leaving without a choice drops the listeners without
// calling them.
void UIItemSelectWindow::Close() {
    DeleteRows();
    OnSelectItemNotify.Clear();
    WindowBase::Close();
}
