/*
 * Answers one question about dungeons made for a single party, changing nothing itself.
 */
#include "InstanceDungeonModel.h"

#include "engine/NotBuilt.h"

namespace Norwend::Models {

bool InstanceDungeonModel::IsNowInstanceDungeon() const {
    return NOT_BUILT("InstanceDungeonModel::IsNowInstanceDungeon");
}

}  // namespace Norwend::Models
