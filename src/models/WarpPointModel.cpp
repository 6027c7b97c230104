/*
 * Passes both questions about warping on to NOT_BUILT under their own names, without reading any
 * state or the warp point id.
 */
#include "WarpPointModel.h"

#include "engine/NotBuilt.h"

namespace Norwend::Models {

bool WarpPointModel::IsWarping() const {
    return NOT_BUILT("WarpPointModel::IsWarping");
}
bool WarpPointModel::IsActiveWarpPoint(std::uint32_t /*warpPointId*/) const {
    return NOT_BUILT("WarpPointModel::IsActiveWarpPoint");
}

}  // namespace Norwend::Models
