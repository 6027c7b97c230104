#pragma once
#include "localworld/Costs.h"
#include "localworld/Players.h"

namespace LocalWorld {

// Gives him what rewards or purchases stand for: packs are opened, outfits and titles become his. The answer has all
// that he got, to be told.
StackItems GiveRewards(Player& player, const StackItems& rewards);
// What quests and others give by a code of the quests' table.
StackItems QuestRewards(std::uint32_t code);

}  // namespace LocalWorld
