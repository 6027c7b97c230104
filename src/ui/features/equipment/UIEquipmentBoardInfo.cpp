/*
 * Shows a piece with its awakening level and a list of rune materials that a button switches
 * between two views. Setup keeps the piece and ends in SetMaterialCell, which builds the list anew
 * from the board and showOwnedItem_. A click flips that flag and calls it again. The piece has to
 * have a board.
 */
#include "UIEquipmentBoardInfo.h"

#include "UIEquipCell.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/ItemCountData.h"
#include "masterdata/MaterialItem.h"
#include "masterdata/TextOf.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/features/inventory/UIItemCountList.h"

using namespace Norwend::Models;
using Norwend::Zoz::TextOf;

COMPONENT(UIEquipmentBoardInfo);

void UIEquipmentBoardInfo::Setup(const Equipment& equipInfo) {
    equipInfo_ = equipInfo;
    // Reset before SetMaterialCell reads it, so that a second Setup does not start in the view
    // last chosen.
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
    std::vector<NorwendData::ItemCountData> shown;
    // Leaves out zero counts. In the owned view, a material of which the player has none thus gets
    // no cell.
    const auto show = [&](std::uint64_t code, std::uint32_t count) {
        if (count)
            shown.push_back({code, count});
    };
    if (showOwnedItem_) {  // whatever any rune takes, open or not
        std::vector<std::uint32_t> runes;
        for (const auto& slot : board.slotInfoDict())
            runes.push_back(slot.slotCode);
        // Only the codes are taken from this list, the count is what the player owns. If the runes
        // need 20 of a material and the player has 7, the cell shows 7.
        for (const auto& [code, count] : board.GetRequiredMaterialList(runes))
            show(code, static_cast<std::uint32_t>(ItemInventoryModel::Get().GetPossessionCount(code)));
    } else {
        // Here the count is what the board asks for, whatever the player owns.
        for (const auto& [code, count] : board.GetSlotInfoTotalMaterial(false).itemCountDict)
            show(code, count);
    }
    materialCells->Setup(shown);
    itemButtonTitleLabel->text =
        TextOf(showOwnedItem_ ? "DIC_EQUIP_BOARD_ALL_ITEM_MSG" : "DIC_EQUIP_BOARD_OWNERD_ITEM_MSG");
}
void UIEquipmentBoardInfo::OnClickItemButton() {
    showOwnedItem_ = !showOwnedItem_;
    SetMaterialCell();
}
