#pragma once
#include <cstdint>

namespace LocalWorld {

class Player;
class Players;

// What a player has done counts once he has seen how it went: no quest ends above the results. It is kept until then,
// also when he leaves the game there.
namespace Deeds {
void Note(Player& player, std::uint32_t deed, std::uint64_t what = 0, std::uint32_t count = 1);  // as in OnDeed
void Count(const Players& players, Player& player);                                              // he has seen it
}  // namespace Deeds

}  // namespace LocalWorld
