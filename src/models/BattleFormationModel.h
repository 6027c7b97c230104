#pragma once
#include "models/Model.h"

namespace Norwend::Models {

class BattleFormationModel : public Model<BattleFormationModel> {
public:
    std::uint32_t ActiveLeaderSerial() const;  // of the active team; 0 without one
};

}  // namespace Norwend::Models
