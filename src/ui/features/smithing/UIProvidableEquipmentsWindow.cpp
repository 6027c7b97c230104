#include "UIProvidableEquipmentsWindow.h"

#include "EquipSmithingCells.h"
#include "engine/ComponentType.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIProvidableEquipmentsWindow);

void UIProvidableEquipmentsWindow::Initialize(const Norwend::Zoz::Rows<NorwendData::ItemData>& items) {
    constexpr std::int32_t kRarities = 6;
    UIUtility::DeleteChildren(table, true);
    for (std::int32_t rarity = 1; rarity <= kRarities; ++rarity) {
        auto& cell = *UIUtility::Instantiate(table, cellTemplate);
        cell.Setup(items, rarity);
        UIUtility::SetActive(cell, !cell.IsEmpty());
    }
    ClosePreviousWindow();
}
void UIProvidableEquipmentsWindow::OnClickClose() {
    Close();
    OpenPreviousWindow();
}
