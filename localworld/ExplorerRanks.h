#pragma once
#include "Players.h"
#include "protocol/explorer_rank_struct.h"

namespace LocalWorld {

// How far somebody has come as an explorer, with the last rank whose rewards he has. Players have points for it.
Norwend::Network::mission_protocol::explorer_rank_struct ExplorerRankOf(const Player& player);
Norwend::Network::mission_protocol::explorer_rank_struct ExplorerRankOf(Players& players, std::uint32_t account);

}  // namespace LocalWorld
