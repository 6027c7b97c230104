/*
 * Both methods only hand their own name to NOT_BUILT; the serials, the item and the count passed
 * in are not read.
 */
#include "AutoTrainingModel.h"

#include "engine/NotBuilt.h"

namespace Norwend::Models {

bool AutoTrainingModel::IsCharacterInTrainingProgress(std::uint32_t) const {
    return NOT_BUILT("AutoTrainingModel::IsCharacterInTrainingProgress");
}
void AutoTrainingModel::SendRequestTrainingShortening(std::uint32_t, const StackItemInventoryInfo&, std::uint32_t) {
    NOT_BUILT("AutoTrainingModel::SendRequestTrainingShortening");
}

}  // namespace Norwend::Models
