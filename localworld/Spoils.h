#pragma once
#include <cstdint>
#include <vector>

namespace LocalWorld {

class Player;

// What a won battle brings, and what makes it more: what the player has taken or carries, and who leads his team.
enum class Spoils { Experience, Gold, Things, Followers };
struct MoreSpoils {
    float percent = 0;
    std::uint64_t because = 0;  // of this item; 0: of somebody
};
std::vector<MoreSpoils> MoreOf(Spoils what, const Player& player, std::uint64_t leader);  // a character's code
float PercentMoreOf(Spoils what, const Player& player, std::uint64_t leader);

}  // namespace LocalWorld
