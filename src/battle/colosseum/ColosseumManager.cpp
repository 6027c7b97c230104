#include "ColosseumManager.h"

#include "engine/NotBuilt.h"

namespace Norwend::Zoz {

void ColosseumManager::RequestOpenMenu(std::int32_t /*type*/) {
    NOT_BUILT("ColosseumManager::RequestOpenMenu");
}

}  // namespace Norwend::Zoz
