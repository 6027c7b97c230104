/*
 * Returns what NOT_BUILT gives as a bool, reading no state.
 */
#include "EliteDungeonModel.h"

#include "engine/NotBuilt.h"

namespace Norwend::Models {

bool EliteDungeonModel::IsNowEliteDungeon() const {
    return NOT_BUILT("EliteDungeonModel::IsNowEliteDungeon");
}

}  // namespace Norwend::Models
