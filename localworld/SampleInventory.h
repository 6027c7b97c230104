#pragma once
#include <map>

#include "protocol/inventory_struct.h"

namespace LocalWorld {

// What every player of the local world owns: some of everything that the sample tables know.
const Norwend::Network::mission_protocol::inventory_struct& SampleInventory();
std::vector<Norwend::Network::mission_protocol::stack_item_struct> SampleAnima();
Norwend::Network::mission_protocol::characterinformation_struct SampleCharacter(std::uint64_t code,
                                                                                std::uint32_t serial);
Norwend::Network::mission_protocol::accessory_item_struct SampleAccessory(std::uint64_t code, std::uint32_t serial);
// By category and index: half of the outfits are everybody's.
std::map<std::uint64_t, std::map<std::uint64_t, std::int64_t>> SampleFlags();

}  // namespace LocalWorld
