/*
 * A request to schedule the popup ends at the NOT_BUILT marker.
 */
#include "ShopModel.h"

#include "engine/NotBuilt.h"

namespace Norwend::Models {

void ShopModel::SchedulePopupIfNeeded(std::uint64_t) {
    NOT_BUILT("ShopModel::SchedulePopupIfNeeded");
}

}  // namespace Norwend::Models
