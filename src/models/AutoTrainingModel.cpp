#include "AutoTrainingModel.h"

#include "engine/NotBuilt.h"

namespace Norwend::Models {

bool AutoTrainingModel::IsCharacterInTrainingProgress(std::uint32_t) const {
    return NOT_BUILT("AutoTrainingModel::IsCharacterInTrainingProgress");
}

}  // namespace Norwend::Models
