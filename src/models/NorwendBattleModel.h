#pragma once
#include "models/Model.h"
#include "models/NorwendBattlePresetInfo.h"

namespace Norwend::Models {

// The battle between Norwends, as far as it goes on outside of the battle.
class NorwendBattleModel : public Model<NorwendBattleModel> {
public:
    std::vector<Shared<NorwendBattlePresetInfo>> NorwendPresets;  // none until the server has told them
};

}  // namespace Norwend::Models
