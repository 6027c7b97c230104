#include "UIProvidableEquipmentsWindow.h"

#include "EquipSmithingCells.h"
#include "engine/ComponentType.h"
#include "masterdata/ItemData.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIProvidableEquipmentsWindow);

void UIProvidableEquipmentsWindow::Initialize(const Norwend::Zoz::Rows<NorwendData::ItemData>& items) {
    constexpr std::int32_t kRarities = 6;
    UIUtility::DeleteChildren(table, true);
    for (std::int32_t rarity = 1; rarity <= kRarities; ++rarity) {
        auto alike = items;
        std::erase_if(alike, [=](const auto& item) { return item->rarity != rarity; });
        if (alike.size() >= 2)
            UIUtility::Instantiate(table, cellTemplate)->Setup({alike[0], alike[1]});
    }
    ClosePreviousWindow();
}
void UIProvidableEquipmentsWindow::OnClickClose() {
    Close();
    OpenPreviousWindow();
}
