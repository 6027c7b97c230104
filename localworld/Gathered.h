#pragma once
#include <cstdint>

namespace LocalWorld {

class Player;
struct Spot;

// What a player has gathered in the field. He finds it again some minutes later, in an elite dungeon when he pays for
// the next visit.
namespace Gathered {

bool Has(Player& player, const Spot& block, std::uint64_t place);
void Note(Player& player, const Spot& block, std::uint64_t place);
void Forget(Player& player, std::uint32_t area);  // all there grows again at once

}  // namespace Gathered

}  // namespace LocalWorld
