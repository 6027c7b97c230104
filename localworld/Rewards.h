#pragma once
#include "localworld/Costs.h"
#include "localworld/Players.h"

namespace LocalWorld {

// Gives him what rewards or purchases stand for: packs are opened, outfits and titles become his. The answer has all
// that he got, to be told.
StackItems GiveRewards(Player& player, const StackItems& rewards);
// What quests and others give by a code of the quests' table.
StackItems QuestRewards(std::uint32_t code);
// Missions wait until the player takes their reward, as notices do. The other quests give it as soon as they are done.
bool EndsByItself(std::uint32_t quest);
inline constexpr std::uint64_t kEndedQuests = 9;  // the category of flags that has a bit for each
bool HasEnded(Player& player, std::uint32_t quest);

}  // namespace LocalWorld
