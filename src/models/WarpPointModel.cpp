#include "WarpPointModel.h"

#include "engine/NotBuilt.h"

namespace Norwend::Models {

bool WarpPointModel::IsWarping() const {
    return NOT_BUILT("WarpPointModel::IsWarping");
}

}  // namespace Norwend::Models
