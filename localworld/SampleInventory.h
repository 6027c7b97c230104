#pragma once
#include "protocol/inventory_struct.h"

namespace LocalWorld {

// What every player of the local world owns: some of everything that the sample tables know.
const Norwend::Network::mission_protocol::inventory_struct& SampleInventory();
std::vector<Norwend::Network::mission_protocol::stack_item_struct> SampleAnima();

}  // namespace LocalWorld
