#pragma once
#include "core/Instances.h"
#include "masterdata/Views.h"

namespace Norwend::Zoz {

// What the player has gained in a dungeon, for its result.
class DungeonResultManager : public Game::Manager::ManagerBase<DungeonResultManager> {
public:
    void SetItem(const NorwendData::INorwendItemData& item, std::uint32_t count);  // unless this dungeon counts others
};

}  // namespace Norwend::Zoz
