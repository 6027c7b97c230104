#pragma once
#include "models/Answer.h"

namespace Norwend::Models {

class ItemInventoryInfo;

// Sells so many of one thing. What is left comes as an update of the inventory.
Answer AskToSell(const ItemInventoryInfo& item, std::uint32_t count);

}  // namespace Norwend::Models
