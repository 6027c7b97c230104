#pragma once
#include <cstdint>
#include <map>
#include <utility>
#include <vector>

namespace LocalWorld {

struct Belongings;
class Player;

// What new players learn, one after the other, and how their flags keep it: a bit for each that has ended.
namespace FirstSteps {
enum Step { kCamera = 1, kWalk, kVillager, kMonster, kMenu, kWagon, kQuest, kShop, kGuild, kWarpPost, kEnd };

constexpr std::uint64_t kTutorials = 2, kState = 1;  // the category, and the flag in it
constexpr std::uint64_t kGuilds = 33;                // 1: he knows where they are, and may join one
constexpr std::uint64_t kDuels = 100;                // 1: he knows how they are fought
constexpr std::uint64_t kNothingToSkip = 101;        // 1: what is still to learn is no lesson any more
// What pages tell that are met later on: of old battles, favourites, battles between Norwends, and gear.
constexpr std::uint64_t kOnLatePages[] = {46, 53, 57, 58, 64, 65, 66, 67, 68, 69, 70, 71};
constexpr std::int64_t kHasFought = 1, kAll = (std::int64_t{1} << kEnd) - 1;
constexpr std::uint64_t kMenuItems = 5, kMenuButton = 1, kSkills = 5;  // what is hidden until he learns of it
using FlagsOfCategory = std::map<std::uint64_t, std::int64_t>;

// What stands beside the field and in the game menu only once he has ended a quest. With the way to the harbour he has
// his Norwend, and duels; with his first duel company, raids, achievements and what is on in the world; with his first
// fish missions, lotteries, guilds, the outside of the wagon and battles with it. Whoever is told of guilds before has
// them then.
struct Opening {
    std::uint32_t quest;
    std::uint64_t flag;
    std::int64_t open;
    std::uint64_t category = kMenuItems;
};
constexpr std::uint32_t kSoup = 21;  // a word at the end of the first evening
constexpr std::uint64_t kStory = 1, kNorwendBattles = 8, kGame = 6, kRaids = 2;
constexpr std::uint64_t kWagonBeside = 12, kGuildButton = 8, kParties = 17, kEventBanners = 19;
constexpr Opening kOpenings[] = {{1, kWagonBeside, 0},
                                 {1, 9, 0},
                                 {8, kParties, 0},
                                 {8, 10, 0},
                                 {8, kEventBanners, 1},
                                 {8, kRaids, 1, kGame},
                                 {9, 14, 1},
                                 {9, 15, 1},
                                 {9, 13, 0},
                                 {9, kGuildButton, 0},
                                 {9, 4, 0},
                                 {9, kNorwendBattles, 1, kStory}};
// Nobody needs quests to get on: whoever has fought his way to this level has all of it.
constexpr std::uint32_t kExperienced = 15;  // not by his first books alone
bool IsExperienced(const Belongings& owned);

// Pages of the characters' window that wait for something to do there, among the menu items.
enum Page : std::uint64_t { kEvolution = 2, kLimitBreak = 3, kTeams = 16 };
constexpr std::uint64_t kPages[] = {kEvolution, kLimitBreak, kTeams};
std::vector<std::uint64_t> NewPages(const Belongings& owned);  // still hidden, and of use by now

FlagsOfCategory Flags(bool knowsAll);
// What lessons sell: the crystal digging, or all such facilities. Without the others nobody travels or draws lots.
void LeaveToBuy(Belongings& owned, bool isAll);
bool HasFurnished(const Belongings& owned);  // he owns what the lesson in the wagon sells
bool HasEnded(std::int64_t state, std::uint32_t step);
std::uint32_t Next(std::int64_t state);  // kEnd: he has learnt all, or has to fight first
bool IsFirstBattle(std::int64_t state);
bool IsLearning(const Player& player);
std::int64_t StateOf(const Player& player);  // what he has learnt, a bit each
bool HasNothingToSkip(Player& player);       // he knows all of it, or his first evening is over
// Gifts and news of another day begin after his first evening, and wait for the end of a lesson.
bool HasSettledIn(Player& player);
bool HasTimeForGifts(Player& player);
bool HasWagon(const std::map<std::uint64_t, FlagsOfCategory>& flags);
}  // namespace FirstSteps

}  // namespace LocalWorld
