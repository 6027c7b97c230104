#pragma once
#include <optional>
#include <vector>

#include "localworld/Blocks.h"

namespace LocalWorld {

// Who in the field comes only once a quest has ended, or is another one from then on.
namespace QuestChanges {

bool AreMadeBy(std::uint32_t quest);
std::optional<Blocks::BlockEventData> AsOfNow(Player& player, Blocks::BlockEventData person);  // none: not yet
// Whom the end of a quest changes in this block, as they are then.
std::vector<Blocks::BlockEventData> After(std::uint32_t quest, std::uint32_t area, std::uint32_t block);

}  // namespace QuestChanges

}  // namespace LocalWorld
