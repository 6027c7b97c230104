#include "UIEquipSmithingCompleteWindow.h"

#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/ArmorParam.h"
#include "masterdata/ItemData.h"
#include "masterdata/STATUS.h"
#include "masterdata/lookups/Items.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIEquipSmithingCompleteItemCell);
COMPONENT(UIEquipSmithingCompleteWindow);

using NorwendData::STATUS;

void UIEquipSmithingCompleteItemCell::Setup(Item itemData) {
    itemData_ = itemData;
    icon->Setup(*itemData);
}

void UIEquipSmithingCompleteWindow::Setup(const std::vector<std::uint64_t>& itemCodes) {
    ClearAll();
    for (const std::uint64_t code : itemCodes) {
        const auto item = Norwend::Zoz::ItemTableHelper::GetEquipment(code);
        if (!item)
            continue;
        auto& cell = *UIUtility::Instantiate(cellTable, cellTemplate);
        UIUtility::SetActive(cell, true);
        cell.Setup(item);
        cell.onClick = {this, &Me::OpenDetail};
        cellList.emplace_back(cell);
    }
}
void UIEquipSmithingCompleteWindow::ClearAll() {
    UIUtility::DeleteObjects(cellList);
    UIUtility::SetActive(detailRoot, false);
}

void UIEquipSmithingCompleteWindow::OpenDetail(UIEquipSmithingCompleteItemCell::Item itemData) {
    static constexpr STATUS kStatuses[] = {STATUS::MAX_HP, STATUS::ATK, STATUS::DEF, STATUS::MATK,
                                           STATUS::MDEF,   STATUS::AGI, STATUS::INT, STATUS::HIT};
    UIUtility::SetActive(detailRoot, true);
    detailNameLabel->text = itemData->name.Str();
    detailIcon->Setup(*itemData);
    defaultAwakeLevelLabel->text = std::to_string(itemData->defaultAwakeLevel);
    for (std::size_t i = 0; i < std::min(statusLabels.size(), std::size(kStatuses)); ++i)
        statusLabels[i].text = AmountText(itemData->baseParam->Get(kStatuses[i]));
}
void UIEquipSmithingCompleteWindow::OnHidden() {
    ClearAll();
}
void UIEquipSmithingCompleteWindow::OnClickDetailConFirm() {
    UIUtility::SetActive(detailRoot, false);
}
