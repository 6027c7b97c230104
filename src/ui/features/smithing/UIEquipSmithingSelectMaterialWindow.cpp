#include "UIEquipSmithingSelectMaterialWindow.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/ScrollView.h"
#include "masterdata/StackItem.h"
#include "models/smithing/EquipSmithingModel.h"
#include "ui/features/character/UILevelUpMaterialInfoCell.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIEquipSmithingSelectMaterialWindow);

using namespace Norwend::Models;

// It begins with nothing chosen, whatever was before.
void UIEquipSmithingSelectMaterialWindow::Setup(TypeCell& selectedMaterialTypeCell,
                                                const OnSelected& onSelectedMaterial) {
    selectedMaterialTypeCell_ = selectedMaterialTypeCell;
    onSelectedMaterial_ = onSelectedMaterial;
    UIUtility::DeleteObjects(itemCells_);
    const auto& material = *selectedMaterialTypeCell.MaterialInfo;
    auto items = SmithingMaterialsOfType(material.MaterialType);
    std::stable_sort(items.begin(), items.end(), [](const auto& a, const auto& b) { return a->rarity > b->rarity; });
    const auto& owned = EquipSmithingModel::Get().StackItemInfoCache();
    for (const auto& item : items) {
        auto& cell = *UIUtility::Instantiate(itemTable, cellTemplate);
        const auto* left = owned.Find(item->id);
        cell.SetUp(left ? *left : Shared<StackItemInventoryInfo>::Make(item->id, 0u), false, 0);
        cell.onUpdateMaterialCount = {this,
                                      [this](const NorwendData::StackItem&, int) { UpdateMaterialCurrentCount(); }};
        itemCells_.emplace_back(cell);
    }
    selectedMaterialCell->Show(material);
    UpdateMaterialCurrentCount();
    scrollView->ResetPosition();
}

void UIEquipSmithingSelectMaterialWindow::UpdateMaterialCurrentCount() {
    if (!selectedMaterialTypeCell_)
        return;
    const std::uint32_t required = selectedMaterialTypeCell_->MaterialInfo->Amount;
    int total = 0;
    TypeCell::Materials chosen;
    for (const auto& cell : itemCells_) {
        total += cell->CurrCount();
        if (cell->CurrCount())
            chosen.push_back({&cell->ItemData(), static_cast<std::uint32_t>(cell->CurrCount())});
    }
    for (const auto& cell : itemCells_)
        cell->SetLimitCount(cell->CurrCount() + static_cast<int>(required) - total);
    selectedMaterialCell->ShowCount(static_cast<std::uint32_t>(total), required);
    onSelectedMaterial_(*selectedMaterialTypeCell_, chosen);
}
void UIEquipSmithingSelectMaterialWindow::Closed() {
    onSelectedMaterial_ = {};
    WindowBase::Closed();
}
