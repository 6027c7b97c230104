#pragma once
#include <map>
#include <string>
#include <vector>

#include "protocol/area_data_struct.h"
#include "protocol/battle_initialize_object_struct.h"
#include "protocol/field_self_playerinformation_struct.h"

// What the texts of content/BlockCheck/ tell where there is no server. Their fields stand between commas; a line with
// too few of them, or with text for a number, is left out, and the log says so.
namespace OfflineRecords {

struct Block {
    Norwend::Network::mission_protocol::block_data_struct data;
    Norwend::Network::mission_protocol::vector3_direction_struct startPoint;
    std::map<std::uint32_t, std::uint32_t> gates;  // by location: the block that it leads to
};
std::vector<Block> ReadArea(std::uint32_t area);
using Fighters = Norwend::Network::mission_protocol::battle_initialize_object_struct;
Fighters ReadOfflineBattleSettings();
Fighters MakeDuel(std::uint64_t characterCode, std::uint32_t monsterCode);  // one against one; throws for nobody

Norwend::Network::mission_protocol::field_self_playerinformation_struct MakeDummyPlayer(std::uint32_t objectId,
                                                                                        std::uint64_t characterCode,
                                                                                        std::uint32_t gender,
                                                                                        const std::string& name);

}  // namespace OfflineRecords
