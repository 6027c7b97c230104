#pragma once
#include "engine/Callback.h"
#include "masterdata/Records.h"

namespace Norwend::Models {

// What a part's evolution takes, as far as the player has it.
struct EvolutionMaterials {
    Callback<const NorwendData::EvolutionCostData&> onNeedCrystal{};

}  // namespace Norwend::Models
