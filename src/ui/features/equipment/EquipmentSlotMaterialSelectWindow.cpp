#include "EquipmentSlotMaterialSelectWindow.h"

#include <algorithm>
#include <numeric>

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/ItemData.h"
#include "masterdata/TextOf.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

COMPONENT(EquipmentCheckCell);
COMPONENT(EquipmentSlotMaterialSelectWindow);

void EquipmentCheckCell::Setup(const NorwendData::ItemData& equipment, bool isCheck, bool isEnable) {
    icon->Setup(equipment);
    UIUtility::SetActive(checkedWidget, isCheck);
    UIUtility::SetActive(filterSprite, !isEnable);
}

// ---- What can be chosen

void EquipmentSlotMaterialSelectWindow::Setup(std::uint64_t baseCharacterCode, std::uint32_t slot, std::uint32_t level,
                                              std::uint32_t targetLevel, bool shouldForceRefresh) {
    const Choice choice{baseCharacterCode, slot, level, targetLevel};
    if (shouldForceRefresh || choice != choice_) {
        choice_ = choice;
        needs_ = SlotEnhanceNeeds(baseCharacterCode, slot, level, targetLevel);
        list_.clear();
        for (const auto& kind : SlotEnhanceNeeds::KindsOf(baseCharacterCode, slot))
            if (const auto index = SlotEnhanceNeeds::IndexOf(kind->rarity); index && needs_.Pieces[*index])
                list_.resize(list_.size() + ItemInventoryModel::Get().EquipmentCountOf(kind->code), Provider{kind});
    }
    listStash_ = list_;
    std::vector<std::size_t> rows(list_.size());
    std::iota(rows.begin(), rows.end(), std::size_t{0});
    rows_.Show(*tableView, cellTemplate, std::move(rows),
               [this](EquipmentCheckCell& cell, std::size_t index) { ShowCell(cell, index); });
    UIUtility::SetActive(noEquipmentLabel, list_.empty());
    ShowRequirements();
}

std::uint32_t EquipmentSlotMaterialSelectWindow::SelectedOf(std::int32_t rarity) const {
    return static_cast<std::uint32_t>(std::count_if(list_.begin(), list_.end(), [=](const Provider& provider) {
        return provider.isSelected && provider.item->rarity == rarity;
    }));
}

void EquipmentSlotMaterialSelectWindow::ShowRequirements() {
    const auto& [baseCharacterCode, slot, level, target] = choice_;
    const auto kinds = SlotEnhanceNeeds::KindsOf(baseCharacterCode, slot);
    for (std::size_t i = 0; i < materials.size(); ++i) {
        const std::int32_t rarity = SlotEnhanceNeeds::kRarities[i];
        const auto kind =
            std::find_if(kinds.begin(), kinds.end(), [=](const auto& one) { return one->rarity == rarity; });
        if (kind == kinds.end() || !needs_.Pieces[i]) {
            materials[i].icon->Clear();
            materials[i].requireLabel->text = "";
            continue;
        }
        const std::uint32_t selected = SelectedOf(rarity), needed = needs_.Pieces[i];
        materials[i].icon->Setup(**kind);
        materials[i].requireLabel->text =
            FormatText(TextOf(selected < needed ? "DIC_CMN_COLOR_FORMAT2" : "DIC_CMN_COLOR_FORMAT1"),
                       FormatText(TextOf("DIC_CMN_FRACTION_FORMAT5"), selected, needed));
    }
}

// ---- Choosing

void EquipmentSlotMaterialSelectWindow::ShowCell(EquipmentCheckCell& cell, std::size_t index) {
    const Provider& provider = list_.at(index);
    cell.index = index;
    const auto rarity = SlotEnhanceNeeds::IndexOf(provider.item->rarity);
    const bool isWanted = rarity && SelectedOf(provider.item->rarity) < needs_.Pieces[*rarity];
    cell.onClick = {this, [this, index] { OnClickCell(index); }};
    cell.Setup(*provider.item, provider.isSelected, provider.isSelected || isWanted);
}
void EquipmentSlotMaterialSelectWindow::OnClickCell(std::size_t index) {
    Provider& provider = list_.at(index);
    const auto rarity = SlotEnhanceNeeds::IndexOf(provider.item->rarity);
    if (!provider.isSelected && (!rarity || SelectedOf(provider.item->rarity) >= needs_.Pieces[*rarity]))
        return;
    provider.isSelected = !provider.isSelected;
    ShowRequirements();
    for (auto* object : rows_.Cells()) {
        auto& cell = object->Get<EquipmentCheckCell>();
        ShowCell(cell, cell.index);
    }
}

void EquipmentSlotMaterialSelectWindow::OnClickConfirm() {
    Equipments chosen;
    for (const Provider& provider : list_) {
        if (!provider.isSelected)
            continue;
        if (chosen.empty() || chosen.back()->ItemCode != provider.item->code)
            chosen.push_back(Shared<EquipmentInventoryInfo>::Make(provider.item->code, 0u));
        chosen.back()->Set(provider.item->code, chosen.back()->Count + 1);
    }
    OnClickConfirmEvent(chosen);
    Close();
}
void EquipmentSlotMaterialSelectWindow::OnClickCancel() {
    list_ = listStash_;
    Close();
}
