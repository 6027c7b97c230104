#include "UIEquipSmithingCraftWindow.h"

#include <algorithm>
#include <cmath>

#include "UIEquipSmithingMaterialFilterWindow.h"
#include "UIEquipSmithingProposals.h"
#include "UIEquipSmithingSelectMaterialWindow.h"
#include "UIProvidableEquipmentsWindow.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/CharacterData.h"
#include "masterdata/EquipProductData.h"
#include "masterdata/ItemData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "models/formation/BattlePowerUtility.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/smithing/EquipSmithingModel.h"
#include "ui/features/promotion/UICampaignBand.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIEquipSmithingCraftWindow);

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using TopMenu = UIEquipSmithingTopMenu;

void UIEquipSmithingCraftWindow::Setup(const Position& positionInfo) {
    info_ = Position(positionInfo);
    characterIcon->Setup(OrEmpty(info_->CharacterData));
    nameLabel->text = info_->DisplayName;
    ShowWornEquipment();
    const auto first = [this](std::size_t rarity, std::uint32_t slot) -> Ptr<const NorwendData::ItemData> {
        const auto& items = info_->ProducibleItemList;
        const auto found = std::ranges::find_if(items, [=](const auto& item) {
            return static_cast<std::size_t>(item->rarity) == rarity && item->equipSlot == slot;
        });
        return found == items.end() ? nullptr : *found;
    };
    for (std::size_t i = 0; i < equipmentCells.size(); ++i)
        equipmentCells[i].Setup({first(i + 1, 0), first(i + 1, 1)});

    materialTypeCellList.Show(materialTypeTable, materialTypeCellTemplate,
                              info_->MaterialInfos.value_or(std::vector<EquipSmithingMaterialInfo>()),
                              [this](TypeCell& cell, const auto& material) {
                                  cell.SetupBaseInfo(material);
                                  cell.onClick = {this, &Me::OnClickMaterialTypeCell};
                              });
    proposals->OnChange = {this, &Me::SetupMaterialPoint};
    proposals->Begin();
    SmithingCampaign::Show(*campaignBand);
    SetDuplicateMode(false);
    ClosePreviousWindow();
}

// What the strongest of them wears.
void UIEquipSmithingCraftWindow::ShowWornEquipment() {
    Shared<CharacterInventoryInfo> strongest;
    int most = 0;
    for (const auto& one : ItemInventoryModel::Get().GetCharactersFromBase(info_->CharacterBaseCode))
        if (const int power = static_cast<int>(BattlePowerUtility::GetCharacterBattlePower(one.get())); power > most) {
            most = power;
            strongest = one;
        }
    for (std::size_t i = 0; i < equipIcons.size(); ++i) {
        const bool isThere = strongest && i < strongest->EquipmentIds.size() && strongest->EquipmentIds[i];
        UIUtility::SetActive(equipIcons.Get(i), isThere);
        if (isThere)
            equipIcons[i].Setup(ItemTableHelper::GetItemData(strongest->EquipmentIds[i], true));
    }
}

// ---- What comes of it

bool UIEquipSmithingCraftWindow::IsDuplicateMode() const {
    return proposals->GetObject().IsActive();
}
bool UIEquipSmithingCraftWindow::IsAllMaterialFilled() const {
    return IsDuplicateMode() ? proposals->Count() > 0
                             : std::all_of(materialTypeCellList.begin(), materialTypeCellList.end(),
                                           [](const auto& cell) { return cell->IsFilled(); });
}
bool UIEquipSmithingCraftWindow::CanCreate() const {
    return createButton->IsClickable();
}
std::uint32_t UIEquipSmithingCraftWindow::MaterialPoint() const {
    if (IsDuplicateMode())
        return proposals->SelectedMaterialPoint();
    std::uint32_t points = 0;
    for (const auto& cell : materialTypeCellList)
        points += cell->MaterialPoint();
    return EquipSmithingModel::Get().CalculateBonusMaterialPoint(points);
}

void UIEquipSmithingCraftWindow::SetupMaterialPoint() {
    constexpr float kPercent = 100;
    const std::uint32_t points = MaterialPoint();
    currentMaterialPointLabel->text = FormatText(TextOf("DIC_EQUIP_SMITHING_MATERIAL_POINT_FORMAT"), points);
    materialPointLabel->text = IsDuplicateMode() ? proposals->PointText() : currentMaterialPointLabel->text.Get();
    materialBonusLabel->text =
        FormatText(TextOf("DIC_EQUIP_SMITHING_MATERIAL_BONUS_FORMAT"),
                   static_cast<int>(std::nearbyint(EquipSmithingModel::Get().CurrentMaterialBonuseRate() * kPercent)));
    WhyGrey::EnableButton(createButton, IsAllMaterialFilled() && info_->IsCraftable(points), "DIC_WHY_SMITH_MATERIALS");
    ShowProducts(points);
}

void UIEquipSmithingCraftWindow::ShowProducts(std::uint32_t materialPoint) {
    const bool isOpen = IsDuplicateMode() || IsAllMaterialFilled();
    const auto product = isOpen ? info_->GetEquipProductData(materialPoint) : nullptr;
    const auto weightOf = [&](std::size_t i) {
        return product ? OrEmpty(product).rarity.Find(static_cast<std::uint32_t>(i) + 1) : 0;
    };
    std::uint32_t total = 0;
    for (std::size_t i = 0; i < equipmentCells.size(); ++i)
        total += weightOf(i);
    for (std::size_t i = 0; i < equipmentCells.size(); ++i) {
        const auto weight = weightOf(i);
        UIUtility::SetActive(equipmentCells[i], weight != 0);
        if (weight)
            equipmentCells[i].SetRate(static_cast<float>(weight) / static_cast<float>(total));
    }
    UIUtility::SetActive(notEnoughMaterialLabel, !isOpen);
    UIUtility::SetActive(noProductLabel, isOpen && !total);
}

// ---- Materials by hand

void UIEquipSmithingCraftWindow::OnClickMaterialTypeCell(TypeCell& cell) {
    using Filter = UIEquipSmithingMaterialFilterWindow;
    using Select = UIEquipSmithingSelectMaterialWindow;
    if (IsDuplicateMode())
        WindowManager::CreateAndOpen<Filter>({this, [this](Filter& window) {
                                                  window.Setup(*info_);
                                                  window.ActionOnClose = {this, &Me::OnMaterialTypeFilterUpdate};
                                              }});
    else
        WindowManager::CreateAndOpen<Select>({&cell, [this, &cell](Select& window) {
                                                  window.Setup(cell, {this, &Me::OnSelectedMaterialUpdate});
                                              }});
}
void UIEquipSmithingCraftWindow::OnSelectedMaterialUpdate(TypeCell& cell, const TypeCell::Materials& materials) {
    cell.SetupMaterial(materials);
    SetupMaterialPoint();
}

// ---- Materials that the smithy chooses

void UIEquipSmithingCraftWindow::SetDuplicateMode(bool isOn) {
    if (!isOn && IsDuplicateMode())
        GiveBackProposals();
    UIUtility::SetActive(proposals, isOn);
    UIUtility::SetActive(recommendedEffect, isOn);
    for (const auto& cell : materialTypeCellList)
        isOn ? cell->SetupUIAsDuplicateMode() : cell->SetupMaterial({});
    SetupMaterialPoint();
}
std::size_t UIEquipSmithingCraftWindow::UpdateProposals() {
    const auto count =
        EquipSmithingModel::Get().UpdateDuplicateProductList(*info_, TopMenu::GetCurrentSmithingCellProducts());
    proposals->Setup();
    return count;
}
void UIEquipSmithingCraftWindow::GiveBackProposals() {
    EquipSmithingModel::Get().UpdateStackItemCache(TopMenu::GetCurrentSmithingCellProducts());
    EquipSmithingModel::Get().ClearDuplicateProductList();
}

void UIEquipSmithingCraftWindow::OnClickRecommended() {
    if (IsDuplicateMode()) {
        SetDuplicateMode(false);
    } else if (UpdateProposals()) {
        SetDuplicateMode(true);
    } else if (const std::string& reason = EquipSmithingModel::Get().DuplicateErrorReason; !reason.empty()) {
        CommonDialogManager::Open_Ok(reason);
    }
}
void UIEquipSmithingCraftWindow::OnMaterialTypeFilterUpdate(WindowBase&) {
    if (!IsDuplicateMode())
        return;
    UpdateProposals();
    SetDuplicateMode(true);
}

// ---- The end

void UIEquipSmithingCraftWindow::OnClickCreate() {
    if (!IsAllMaterialFilled() || UICampaignBand::TellEnd(campaignBand, {this, [this] { Setup(Position(*info_)); }}))
        return;
    if (IsDuplicateMode()) {
        onClickFinishedAsDuplictae(proposals->Taken());
    } else {
        Cell::Items items;
        for (const auto& cell : materialTypeCellList)
            for (const auto& material : cell->SelectedMaterialInfoList)
                items.push_back(material.GetStackItem());
        onClickSelectFinished(info_->CharacterData, items, {}, MaterialPoint());
    }
    Close();
}
void UIEquipSmithingCraftWindow::OnClickOpenProvidableEquipmentsList() {
    using Window = UIProvidableEquipmentsWindow;
    WindowManager::CreateAndOpen<Window>(
        {this, [this](Window& window) { window.Initialize(info_->ProducibleItemList); }});
}
void UIEquipSmithingCraftWindow::OnClickClose() {
    const auto cameFrom = previousWindow;
    Close();
    if (cameFrom && cameFrom != WindowIndex::EquipmentLibraryDetailWindow)
        WindowManager::Open(*cameFrom);
    onClickSelectFinished(nullptr, {}, {}, 0);
}
// Whoever closes it: what the proposals had taken is free again.
void UIEquipSmithingCraftWindow::Closed() {
    if (IsDuplicateMode())
        GiveBackProposals();
    WindowBase::Closed();
}
