#pragma once
#include "protocol/battle_initialize_base_struct.h"
#include "protocol/battle_self_playerinformation_struct.h"

// What a server tells of a battle of the sample world: the player's heroes against as many monsters as are wanted.
// Heroes have the ids from 100 on, monsters those from 200 on.
struct BattleRecords {
    static constexpr std::uint32_t kPlayer = 7, kHero = 100, kMonster = 200;
    BattleRecords(int heroes, int monsters);

    Norwend::Network::mission_protocol::battle_initialize_base_struct battle;
    Norwend::Network::mission_protocol::battle_self_playerinformation_struct self;
};
