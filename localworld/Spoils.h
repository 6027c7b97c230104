#pragma once
#include <cstdint>

namespace LocalWorld {

class Fight;
class Player;

// What a player has of a battle that he has won: his heroes learn, and he finds coins and things. Now and then a beast
// wants to join him, or `joining` does, by its code: it is returned, and 0 for none.
std::uint64_t GiveSpoils(Player& player, const Fight& fight, std::uint64_t joining);

}  // namespace LocalWorld
