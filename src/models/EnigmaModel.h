#pragma once
#include <vector>

#include "core/FormationCharacterHpData.h"
#include "masterdata/Rows.h"
#include "models/BattleFormation.h"
#include "models/Model.h"

namespace Norwend::Models {

// The guild's field boss: its area, its season, and the team that a player sends there.
class EnigmaModel : public Model<EnigmaModel> {
public:
    bool isNowEnigmaMode = false;  // the player is in its area
    bool IsNowEnigmaMode() const { return isNowEnigmaMode; }
    std::uint32_t CurrentEnigmaCode = 0;
    std::vector<Zoz::EnigmaFormationCharacterHpData> CharacterHpList;

    Ptr<const BattleFormation> GetFormation() const;
    Ptr<const NorwendData::EnigmaSeasonData> CurrentSeasonData() const;
    std::int32_t GetRemainingUseCountForSort(std::uint64_t characterSerial, bool isDescending) const;
};

}  // namespace Norwend::Models
