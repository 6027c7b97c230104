#pragma once
#include <cstdint>
#include <map>
#include <utility>
#include <vector>

namespace LocalWorld {

struct Belongings;

// What new players learn, one after the other, and how their flags keep it: a bit for each that has ended.
namespace FirstSteps {
enum Step { kCamera = 1, kWalk, kVillager, kMonster, kMenu, kWagon, kQuest, kShop, kGuild, kWarpPost, kEnd };

constexpr std::uint64_t kTutorials = 2, kState = 1;  // the category, and the flag in it
constexpr std::uint64_t kDuels = 100;                // 1: he knows how they are fought
constexpr std::int64_t kHasFought = 1, kAll = (std::int64_t{1} << kEnd) - 1;
constexpr std::uint64_t kMenuItems = 5, kMenuButton = 1, kSkills = 5;  // what is hidden until he learns of it
using FlagsOfCategory = std::map<std::uint64_t, std::int64_t>;

// What stands beside the field only once he has ended a quest: missions, then what the Norwend brings, and at last
// parties.
struct Opening {
    std::uint32_t quest;
    std::uint64_t flag;  // among the menu items
    std::int64_t open;
};
constexpr Opening kOpenings[] = {{7, 14, 1}, {7, 15, 1}, {1, 12, 0}, {8, 17, 0}};

// Pages of the characters' window that wait for something to do there, among the menu items.
enum Page : std::uint64_t { kEvolution = 2, kLimitBreak = 3, kTeams = 16 };
constexpr std::uint64_t kPages[] = {kEvolution, kLimitBreak, kTeams};
std::vector<std::uint64_t> NewPages(const Belongings& owned);  // still hidden, and of use by now

FlagsOfCategory Flags(bool knowsAll);
// What lessons sell: the crystal digging, or all such facilities. Without the others nobody travels or draws lots.
void LeaveToBuy(Belongings& owned, bool isAll);
bool HasEnded(std::int64_t state, std::uint32_t step);
std::uint32_t Next(std::int64_t state);  // kEnd: he has learnt all, or has to fight first
bool IsFirstBattle(std::int64_t state);
bool HasWagon(const std::map<std::uint64_t, FlagsOfCategory>& flags);
}  // namespace FirstSteps

}  // namespace LocalWorld
