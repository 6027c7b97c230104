#pragma once
#include <string>

#include "field/blocks/BlockEvents.h"
#include "protocol/block_data_struct.h"
#include "protocol/blockobject_struct.h"

// How clients are told of the blocks of the field.
namespace LocalWorld {

class Player;
class Players;
struct Spot;

// `type` is an enum_baseobject_type.
Norwend::Network::mission_protocol::baseinformation_struct ObjectAt(const Spot& spot, std::uint32_t id,
                                                                    std::uint32_t type, std::uint64_t code,
                                                                    const std::string& name);
Norwend::Network::mission_protocol::vector3_direction_struct PositionOf(const Norwend::Zoz::BlockEventData& entry);
Norwend::Network::mission_protocol::blockobject_struct Inhabitant(const Norwend::Zoz::BlockEventData& entry,
                                                                  const Spot& block);
// Who and what is there for this player now, and how much of it he has seen.
Norwend::Network::mission_protocol::block_data_struct BlockFor(Players& players, Player& player, std::uint32_t area,
                                                               std::uint32_t block);

}  // namespace LocalWorld
