#pragma once
#include "models/BattleFormation.h"
#include "models/Model.h"

namespace Norwend::Models {

class BattleFormationModel : public Model<BattleFormationModel> {
public:
    Shared<BattleFormation> BattleFormationInfo;  // null until the server has told it
    std::uint32_t ActiveLeaderSerial() const;     // of the active team; 0 without one
};

}  // namespace Norwend::Models
