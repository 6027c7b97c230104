#pragma once
#include "localworld/Costs.h"
#include "localworld/Players.h"

namespace LocalWorld {

// The gold that growth costs a player, as something to be taken: a campaign changes the whole price first, then his
// guild takes its reduction off.
Norwend::Network::mission_protocol::stack_item_struct GrowthGold(Players& players, const Player& player,
                                                                 std::uint64_t price, NorwendData::CampaignType growth,
                                                                 std::uint32_t campaign);
// The same guild saves him mana.
std::uint32_t ManaPrice(Players& players, const Player& player, std::uint32_t mana);

}  // namespace LocalWorld
