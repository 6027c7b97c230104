#include "UIEquipmentBoardInfo.h"

#include "UIEquipCell.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/ItemCountData.h"
#include "masterdata/TextOf.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/features/inventory/UIItemCountList.h"

using namespace Norwend::Models;
using Norwend::Zoz::TextOf;

COMPONENT(UIEquipmentBoardInfo);

void UIEquipmentBoardInfo::Setup(const Equipment& equipInfo) {
    equipInfo_ = equipInfo;
    showOwnedItem_ = false;
    equipCell->SetUp(equipInfo, nullptr, 0);
    equipCell->HideEquipmentParameterLabel();
    levelLabel->text = TextOf("DIC_EQUIP_BOARD_LEVEL_LABEL_MSG") + " " +
                       FormatText(TextOf("DIC_CMN_FRACTION_FORMAT2"), equipInfo->CurrentAwakeningValue(),
                                  equipInfo->MaxAwakeningValue());
    SetMaterialCell();
}

// The button says what it leads to.
void UIEquipmentBoardInfo::SetMaterialCell() {
    const auto& board = *equipInfo_->equipmentBoardInfo;
    MaterialItemDict materials = board.GetSlotInfoTotalMaterial(false);
    if (showOwnedItem_)
        for (const auto& [code, count] : board.GetSlotInfoTotalMaterial(true).itemCountDict)
            materials.Append(code, count);
    std::vector<NorwendData::ItemCountData> shown;
    for (const auto& [code, count] : materials.itemCountDict) {
        const auto owned = static_cast<std::uint32_t>(ItemInventoryModel::Get().GetPossessionCount(code));
        if (const std::uint32_t number = showOwnedItem_ ? owned : count)
            shown.push_back({code, number});
    }
    materialCells->Setup(shown);
    itemButtonTitleLabel->text =
        TextOf(showOwnedItem_ ? "DIC_EQUIP_BOARD_ALL_ITEM_MSG" : "DIC_EQUIP_BOARD_OWNERD_ITEM_MSG");
}
void UIEquipmentBoardInfo::OnClickItemButton() {
    showOwnedItem_ = !showOwnedItem_;
    SetMaterialCell();
}
