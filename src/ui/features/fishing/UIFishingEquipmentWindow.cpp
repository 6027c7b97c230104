/*
 * Shows the equipped rod and bait and, for one of the two kinds at a time, the other owned items
 * that could replace it. What is equipped is not kept here but read from Config at each refresh,
 * while a tapped cell hands its code to FieldFishing. The cell then calls back into the window,
 * which redraws the equipped pair, calls the callback it was given and rebuilds the choices. SetUp
 * supplies both the kind to list and that callback.
 */
#include "UIFishingEquipmentWindow.h"

#include "core/constants/SEID.h"
#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "field/scene/FieldFishing.h"
#include "masterdata/FishBaitTableData.h"
#include "masterdata/FishRodTableData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Fishing.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/widgets/ListPlace.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIFishingEquipmentCell);
COMPONENT(UIFishingEquipmentWindow);

using namespace Norwend::Zoz;
using Norwend::Models::ItemInventoryModel;
using NorwendData::INorwendItemData;

// ---- A rod or bait

void UIFishingEquipmentCell::Setup(const INorwendItemData& item, EquipmentType type, const Callback<>& onChange) {
    code_ = item.Code;
    equipmentType = type;
    changeEquipmentAction = onChange;
    labelName->text = item.Name.Str();
    labelInfo->text = item.Description.Str();
    const bool isBait = type == EquipmentType::Bait;
    // Written for rods too, so that a cell set up earlier for bait does not go on showing a count.
    icon->ShowPossessionCount = isBait;
    if (isBait)
        icon->SetupWithPossessionCount(item,
                                       static_cast<std::uint32_t>(ItemInventoryModel::Get().GetPossessionCount(code_)));
    else
        icon->Setup(item);
    UIUtility::SetSprite(spriteItemType, isBait ? strSpriteItemTypeBait : strSpriteItemTypeRod, true);
}

void UIFishingEquipmentCell::OnClickEquipment() {
    // Without a FieldFishing instance nothing is equipped, yet the callback still runs. The update
    // goes first because the callback makes the window read the equipped codes again.
    if (const auto fishing = FieldFishing::GetInstance())
        equipmentType == EquipmentType::Bait ? fishing->UpdateFishingBaitCode(code_)
                                             : fishing->UpdateFishingRodCode(code_);
    changeEquipmentAction();
}

// ---- All of them

void UIFishingEquipmentWindow::SetUp(EquipmentType type, const Callback<>& onChange) {
    equipmentType = type;
    changeEquipmentAction = onChange;
    RefreshEquipmentList();
    RefreshEquipmentPlanList();
}

static std::uint64_t EquippedRod() {
    return static_cast<std::uint64_t>(Config::GetGameConfig().FishEquipmentRod.value());
}
static std::uint64_t EquippedBait() {
    return static_cast<std::uint64_t>(Config::GetGameConfig().FishEquipmentBait.value());
}

void UIFishingEquipmentWindow::RefreshEquipmentList() {
    const Callback<> onChange(this, &UIFishingEquipmentWindow::OnChangeEquipment);
    // A code without a row leaves the rod cell as it was.
    if (const auto rod = FishingTableHelper::GetFishRodTableData(EquippedRod()))
        equipmentCellRod->Setup(*rod, EquipmentType::Rod, onChange);
    // The configured bait counts only while the inventory still has it; otherwise bait is null and
    // objNotItemBait is shown instead. The rod gets no such check.
    const auto bait = ItemInventoryModel::Get().HasItem(EquippedBait())
                          ? FishingTableHelper::GetFishBaitTableData(EquippedBait())
                          : nullptr;
    if (bait)
        equipmentCellBait->Setup(*bait, EquipmentType::Bait, onChange);
    objItemBait->SetActive(bait != nullptr);
    objNotItemBait->SetActive(bait == nullptr);
}

// Appends the owned rows, leaving out the equipped one, which has its own cell. With baits 1, 2
// and 3 owned and 2 equipped, items becomes 1 and 3.
template <class Table>
static void AddOwned(std::vector<INorwendItemData>& items, const Table& table, std::uint64_t equipped) {
    for (const auto& row : AllRows(table))
        if (row->code != equipped && ItemInventoryModel::Get().HasItem(row->code))
            items.emplace_back(*row);
}

void UIFishingEquipmentWindow::RefreshEquipmentPlanList() {
    const bool isBait = equipmentType == EquipmentType::Bait;
    labelEquipmentTitle->text = TextOf(isBait ? "DIC_FISHING_EQUIPMENT_TITLE_BAIT" : "DIC_FISHING_EQUIPMENT_TITLE_ROD");
    objLightEquipmentRod->SetActive(!isBait);
    objLightEquipmentBait->SetActive(isBait);
    std::vector<INorwendItemData> items;
    if (isBait)
        AddOwned(items, FishingTableHelper::GetFishBaitTable(), EquippedBait());
    else
        AddOwned(items, FishingTableHelper::GetFishRodTable(), EquippedRod());
    objNotItemLeft->SetActive(items.empty());
    cells.Show(table, cellBase, items, [this](UIFishingEquipmentCell& cell, const INorwendItemData& item) {
        cell.Setup(item, equipmentType, {this, &UIFishingEquipmentWindow::OnChangeEquipment});
    });
    ListPlace::StartUnlessSeen(*scrollView, ListOf(equipmentType));
}

// The list is rebuilt as well because the item just equipped has to leave it and the former one
// has to return.
void UIFishingEquipmentWindow::OnChangeEquipment() {
    RefreshEquipmentList();
    changeEquipmentAction();
    RefreshEquipmentPlanList();
}

// Takes nothing back: a tap on a cell has been applied by the time the window closes.
void UIFishingEquipmentWindow::OnClickCancel() {
    PlaySE(Sound::SEID::WindowClose);
    Close();
}
