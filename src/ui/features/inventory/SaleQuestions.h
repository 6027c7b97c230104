#pragma once
#include <cstdint>

#include "engine/Callback.h"
#include "models/inventory/ItemInventoryInfo.h"

// What the player is asked before something is sold.
namespace SaleQuestions {

std::uint64_t LostGold(std::uint64_t price);  // of the price, since he can't hold more
// Sells at once where nothing is lost.
void ConfirmGold(std::uint64_t price, const Callback<>& sell);
// Rare things come first.
void Confirm(const Norwend::Models::ItemInventoryInfo& item, std::int32_t rarity, std::uint64_t price,
             const Callback<>& sell);

}  // namespace SaleQuestions
