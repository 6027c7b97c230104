#pragma once
#include <cstdint>
#include <string>

namespace LocalWorld {

// What each draw of a group of lotteries, or of one that is in none, may give, and how likely it is. 0: a list of all.
std::string LotteryPage(std::uint64_t code);

}  // namespace LocalWorld
