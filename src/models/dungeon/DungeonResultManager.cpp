#include "DungeonResultManager.h"

#include "engine/NotBuilt.h"

namespace Norwend::Zoz {

void DungeonResultManager::SetItem(const NorwendData::INorwendItemData& /*item*/, std::uint32_t /*count*/) {
    NOT_BUILT("DungeonResultManager::SetItem");
}

}  // namespace Norwend::Zoz
