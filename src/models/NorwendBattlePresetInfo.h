#pragma once
#include <map>

#include "engine/Ref.h"
#include "masterdata/Records.h"

namespace Norwend::Models {

// One place of a preset, empty or with an owned part.
class NorwendBattlePartExtendSetInfo : public Tracked {
public:
    std::uint32_t Serial = 0;  // of the part; 0 for none
    bool IsEmpty() const { return !Serial; }
};

// One of the player's Norwends for the battle between Norwends.
class NorwendBattlePresetInfo : public Tracked {
public:
    std::map<NorwendData::NorwendBattleNorwendPartsSlot, NorwendBattlePartExtendSetInfo> EquipSetDataDict;
};

}  // namespace Norwend::Models
