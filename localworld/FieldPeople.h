#pragma once
#include "protocol/field_another_playerinformation_struct.h"
#include "protocol/field_self_playerinformation_struct.h"

// How clients are told of the people in the field.
namespace LocalWorld {

class Player;
class Players;
struct Resident;
struct Spot;

Norwend::Network::mission_protocol::field_self_playerinformation_struct SelfOf(Players& players, Player& player);
Norwend::Network::mission_protocol::field_another_playerinformation_struct AnotherOf(Players& players,
                                                                                     const Player& player);
// Whom nobody plays is on foot.
Norwend::Network::mission_protocol::field_another_playerinformation_struct ResidentAt(Players& players,
                                                                                      const Resident& one,
                                                                                      const Spot& spot);

}  // namespace LocalWorld
