#include "UIEquipSmithingMaterialFilterWindow.h"

#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "models/smithing/EquipSmithingModel.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIEquipSmithingMaterialTypeFilterCell);
COMPONENT(UIEquipSmithingMaterialFilterWindow);

using namespace Norwend::Models;

void UIEquipSmithingMaterialTypeFilterCell::Setup(Info& info) {
    info_ = &info;
    icon->Set(info.Icon);
    nameLabel->text = info.TypeName;
    currentRarity_ = info.CurrentRarity;
    UpdateRarityIcon();
}
void UIEquipSmithingMaterialTypeFilterCell::UpdateRarityIcon() {
    for (std::size_t i = 0; i < rarityButtons.size(); ++i) {
        const auto rarity = static_cast<std::uint32_t>(i) + 1;
        UIUtility::SetActive(rarityButtons[i], info_->RarityInfoDict.contains(rarity));
        rarityButtons[i].SetState(rarity <= currentRarity_ ? Button::State::Normal : Button::State::Disabled, true);
    }
}
void UIEquipSmithingMaterialTypeFilterCell::OnClickRarityButton() {
    for (std::size_t i = 0; i < rarityButtons.size(); ++i)
        if (&rarityButtons[i] == Button::current.Get())
            currentRarity_ = static_cast<std::uint32_t>(i) + 1;
    UpdateRarityIcon();
}

void UIEquipSmithingMaterialFilterWindow::Setup(const EquipSmithingCharacterPositionInfo& positionInfo) {
    cellList.Show(filterTable, cellTemplate,
                  positionInfo.MaterialInfos.value_or(std::vector<EquipSmithingMaterialInfo>()),
                  [](UIEquipSmithingMaterialTypeFilterCell& cell, const auto& material) {
                      cell.Setup(EquipSmithingModel::Get().GetSelectedMaterialTypeRarityInfo(material.MaterialType));
                  });
}
void UIEquipSmithingMaterialFilterWindow::OnClickOk() {
    for (const auto& cell : cellList)
        cell->ConfirmRarity();
    Close();
}
