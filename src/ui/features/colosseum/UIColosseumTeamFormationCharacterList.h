#pragma once
#include "core/NorwendBehaviour.h"
#include "models/inventory/InventoryFilterModel.h"

// Whom the player may send into the colosseum.
class UIColosseumTeamFormationCharacterList : public NorwendBehaviour {
public:
    using eIconDisp = Norwend::Models::InventoryFilterModel::eIconDisp;
    void UpdateCellsShowStatus(eIconDisp iconMode);
};
