#pragma once
#include <optional>

#include "engine/Ptr.h"
#include "field/blocks/BlockEvents.h"
#include "masterdata/Forward.h"

namespace NorwendData {
struct BlockData;
}

namespace LocalWorld {

class Player;

// Who lives in the blocks of this world, and what is there. Their files are read anew each time: whoever has changed
// them with the editor sees it at the next entry.
namespace Blocks {

using Norwend::Zoz::BlockEventData;
using Norwend::Zoz::BlockEventType;

Ptr<const NorwendData::BlockData> RowOf(std::uint32_t area, std::uint32_t block);
bool IsDungeon(std::uint32_t area);  // it has a single block
Norwend::Zoz::BlockEvents::Entries In(std::uint32_t area, std::uint32_t block);
std::optional<BlockEventData> GateIn(std::uint32_t area, std::uint32_t block);  // to the other one of that area
std::optional<BlockEventData> FindPlace(std::uint32_t area, std::uint32_t block, std::uint64_t id);
// Where the player is; none: nobody has placed him, such as a boss of a raid.
std::optional<BlockEventData> FindUnit(const Player& player, std::uint32_t id);
bool IsMonster(const Player& player, std::uint32_t id);

}  // namespace Blocks

}  // namespace LocalWorld
