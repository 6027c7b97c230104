#pragma once
#include <cstdint>
#include <vector>

namespace LocalWorld {

class Player;

// What a won battle brings, and what makes it more: what the player has taken or carries, who leads his team, and
// passive skills that all on his side have.
enum class Spoils { Experience, Gold, Things, Followers };
struct Bonus {
    float percent = 0;
    std::uint64_t because = 0;  // of this item; 0: of somebody
};
std::vector<Bonus> BonusesFor(Spoils what, const Player& player, std::uint64_t leader,  // a character's code
                              const std::vector<std::uint32_t>& skills);
float SumOf(const std::vector<Bonus>& bonuses);

}  // namespace LocalWorld
