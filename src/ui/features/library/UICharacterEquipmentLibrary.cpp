#include "UICharacterEquipmentLibrary.h"

#include "UICharacterCell.h"
#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/ScrollView.h"
#include "engine/Toggle.h"
#include "models/library/CharacterLibraryManager.h"
#include "ui/features/inventory/ItemDetails.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UICharacterEquipmentLibrary);

using NorwendData::EQUIPPED_POSITION;

void UICharacterEquipmentLibrary::Initialize(std::uint64_t code) {
    if (std::exchange(currentCode_, code) == code)
        return;
    UIUtility::SetToggleValue(toggles.Get(0), true, false);
    OnSelect();
}

void UICharacterEquipmentLibrary::OnSelect() {
    const auto library = Norwend::Zoz::CharacterLibraryManager::GetInstance();
    if (!currentCode_ || !library)
        return;
    const auto hand = toggles[0].IsOn() ? EQUIPPED_POSITION::WEAPON_RIGHT : EQUIPPED_POSITION::WEAPON_LEFT;
    UIUtility::DeleteObjects(cells_);
    for (const auto& equipment : library->LibraryModel.GetCharacterEquipmentLibraryData(currentCode_)) {
        const auto item = equipment->GetData<NorwendData::ItemData>();
        if (!item || static_cast<EQUIPPED_POSITION>(item->equipPosition) != hand)
            continue;
        auto& cell = *UIUtility::Instantiate(grid, cellPrefab);
        cell.OnShowDetailWindow.Add(this, &UICharacterEquipmentLibrary::OnClick);
        cell.Initialize(equipment);
        cells_.emplace_back(cell);
    }
    UIUtility::SetActive(emptyMessage, cells_.empty());
    grid->Reposition();
    scrollView->ResetPosition();
}

void UICharacterEquipmentLibrary::OnClick(const Norwend::Models::CharacterLibraryModel::Entry& equipment) {
    if (const auto item = equipment->GetData<NorwendData::ItemData>())
        ItemDetails::Open(*item, {});
}
