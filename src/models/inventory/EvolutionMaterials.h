#pragma once
#include "engine/Callback.h"
#include "masterdata/Forward.h"

namespace Norwend::Models {

// What a part's evolution takes, as far as the player has it.
struct EvolutionMaterials {
    Callback<const NorwendData::EvolutionCostData&> onNeedCrystal{};
    Callback<const NorwendData::EvolutionCostData&, Ptr<const NorwendData::StackItem>, std::uint32_t>
        onNeedStackItem{};  // how many are held
    // How many could be used, the serial of the first (0: none), whether all of them are favourites.
    Callback<const NorwendData::EvolutionCostData&, Ptr<const NorwendData::NorwendPartsData>, std::uint32_t,
             std::uint32_t, bool>
        onNeedNorwendPart{};
};

}  // namespace Norwend::Models
