/*
 * Returns what NOT_BUILT gives as the leader's serial, without reading BattleFormationInfo.
 */
#include "BattleFormationModel.h"

#include "engine/NotBuilt.h"

namespace Norwend::Models {

std::uint32_t BattleFormationModel::ActiveLeaderSerial() const {
    return NOT_BUILT("BattleFormationModel::ActiveLeaderSerial");
}

}  // namespace Norwend::Models
