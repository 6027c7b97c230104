#pragma once
#include <cstdint>

namespace LocalWorld {

class Players;
struct Guild;

// In a challenge counts what the members of a guild have given to each other: the last step that it has reached, 0 for
// none.
std::uint32_t ChallengeStepOf(const Guild& guild, std::uint32_t event);
void SendChallengeRewards(Players& players, const Guild& guild);  // to each member, once for each step of all of them

}  // namespace LocalWorld
