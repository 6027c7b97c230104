#pragma once
#include "masterdata/Rows.h"
#include "models/Model.h"

namespace Norwend::Models {

// Duels of teams, in which each character fights once a season.
class ArenaModel : public Model<ArenaModel> {
public:
    bool IsCharacterUsed(std::uint32_t serial) const;
    bool IsBonusChara(Ptr<const NorwendData::CharacterData> character) const;  // of the current season
};

}  // namespace Norwend::Models
