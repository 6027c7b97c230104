/*
 * Checks whether a list of slots on the equipment board can be paid for in full, and leads the
 * player's tap to one slot and on to the dialog that follows. Both ask for the board anew on each
 * call.
 */
#include "RuneTutorial.h"

#include <map>

#include "masterdata/EquipmentBoardData.h"
#include "masterdata/MaterialItem.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/features/equipment/UIEquipmentBoard.h"
#include "ui/windows/WindowManager.h"

using Norwend::Models::ItemInventoryModel;

UIEquipmentBoard& RuneTutorial::Board() {
    return GetWindow<UIEquipmentBoard>();
}

bool RuneTutorial::CanSetRunes(const Slots& places, bool countsGold) {
    const auto& piece = *Board().Piece();
    // Needs are summed over all places before they are compared: if two places take 3 and 4 of one
    // material, 5 in the bag are too few, though either place alone could be paid.
    std::map<std::uint64_t, std::uint32_t> needed;
    std::uint64_t gold = 0;
    for (const std::uint32_t code : places) {
        const auto place = piece.equipmentBoardInfo->GetEquipmentBoardSlotInfo(code);
        if (!place || !place->equipmentBoardData || place->open)
            return false;
        gold += place->equipmentBoardData->itemUpgradePrice;
        for (const auto& item : place->equipmentBoardData->materialItemList)
            needed[item.materialItemCode] += item.materialCount;
    }
    const auto& inventory = ItemInventoryModel::Get();
    for (const auto& [code, count] : needed)
        if (code && inventory.GetPossessionCount(code) < static_cast<std::int32_t>(count))
            return false;
    return !countsGold || inventory.GetGoldCount() >= UIEquipmentBoard::PriceOf(piece, gold).gold;
}

Routine RuneTutorial::TouchPlace(std::uint32_t slotCode, std::string_view textKey) {
    // Slot codes count from 1 and the board's list from 0, so code 1 is entry 0.
    const auto* place = Board().slots.Get(slotCode - 1);
    if (!place)
        GiveUp("the board has no such place");
    co_await Press(place->GetObject(), textKey, -300);
    co_await AwaitWindow(WindowIndex::EquipmentBoardConfirmDialog);
    co_await Seconds(WaitSecond);
}
