#include "CheckStones.h"

#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/windows/CommonDialogManager.h"

bool CheckStones(std::uint32_t cost) {
    const std::uint32_t owned = Norwend::Models::ItemInventoryModel::Get().GetStoneCount();
    if (owned < cost)
        CommonDialogManager::Open_StoneCharge(
            FormatText(Norwend::Zoz::TextOf("DIC_CMN_STONE_NOT_ENOUGH_FORMAT"), owned, cost));
    return owned >= cost;
}
