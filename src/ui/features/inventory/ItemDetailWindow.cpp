#include "ItemDetailWindow.h"

#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

void ItemDetailWindow::Show(const NorwendData::INorwendItemData& item, std::optional<int> possessionCount) {
    title->text = item.Name.Str();
    itemIcon->Setup(item);
    descriptionLabel->text = item.Description.Str();
    UIUtility::SetActive(possessionLabel, possessionCount.has_value());
    if (possessionCount)
        possessionLabel->text =
            Norwend::Zoz::TextOf("DIC_PURCHASE_POSSESSION_ITEM_COUNT") + FormatText(" {0:#,0}", *possessionCount);
}

void ItemDetailWindow::ShowWithPossession(const NorwendData::INorwendItemData& item) {
    Show(item, static_cast<int>(Norwend::Models::ItemInventoryModel::Get().GetPossessionCount(item.Code)));
}

void ItemDetailWindow::Closed() {
    PlainWindow::Closed();
    if (!IsOpen() && previousWindow && !WindowManager::IsActiveWindow(*previousWindow))
        OpenPreviousWindow();
}
