/*
 * Tells the kinds of currency apart, numbered from 0 in this order.
 */
#pragma once

namespace Norwend::Models {

enum class CurrencyType { Crystal, Stone, Gold, Guild, Colosseum, Duel, Raid, Enigma, Hero, Tower, War };

}  // namespace Norwend::Models
