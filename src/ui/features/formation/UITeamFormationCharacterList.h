#pragma once
#include "core/NorwendBehaviour.h"
#include "models/inventory/InventoryFilterModel.h"

class UITeamFormation;

// Whom the player may put into a team, and first of all nobody.
class UITeamFormationCharacterList : public NorwendBehaviour {
public:
    using eIconDisp = Norwend::Models::InventoryFilterModel::eIconDisp;
    void SetUp(UITeamFormation& editor);  // again after each change of order or filter
    void UpdateCellsShowStatus(eIconDisp iconMode);
};
