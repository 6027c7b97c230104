#include "FirstSteps.h"

#include <algorithm>

#include "Facilities.h"
#include "Levels.h"
#include "Players.h"
#include "Rewards.h"
#include "WorldTables.h"
#include "masterdata/CharacterData.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/NorwendFacilityData.h"
#include "protocol/enum_norwendfacility_effect_type.h"

namespace LocalWorld {

// A player who knows everything has seen all that windows teach by themselves. The inventory lists parts only after the
// exterior's; after the lottery's he would be told of its news, after the facilities' of those that he misses. A new
// one opens his wagon for something else than beasts and the guide book: each has a "?" there.
FirstSteps::FlagsOfCategory FirstSteps::Flags(bool knowsAll) {
    constexpr std::uint64_t kExterior = 18, kBeasts = 39, kGuideBook = 45, kEnigmas = 54, kFestivalChat = 59;
    FlagsOfCategory flags;
    for (const std::uint64_t index : {kExterior, kBeasts, kGuideBook, kEnigmas, kFestivalChat})
        flags[index] = 1;
    flags[kDuels] = flags[kNothingToSkip] = knowsAll;
    if (!knowsAll)
        return flags;
    constexpr std::pair<std::uint64_t, std::uint64_t> kTaught[] = {{2, 15},  {18, 26}, {28, 39}, {42, 45},
                                                                   {47, 48}, {52, 52}, {55, 56}, {60, 63}};
    for (const auto& [first, last] : kTaught)
        for (std::uint64_t index = first; index <= last; ++index)
            flags[index] = 1;
    flags[kState] = kAll;
    return flags;
}

// Somebody can become more than he is, comes close to his highest level, or there are more people than a newcomer
// brings.
static bool IsOfUse(std::uint64_t page, const Belongings& owned) {
    constexpr std::size_t kFirstCompany = 3;
    const auto& characters = owned.inventory.character.characters;
    if (page == FirstSteps::kEvolution)
        return std::any_of(characters.begin(), characters.end(), [](const auto& one) {
            const auto data = WorldTables().CharacterTable.Find(one.code);
            return data && data->evolution && data->evolution->characterCode &&
                   std::int64_t{one.level.level} >= data->evolution->releaseLevel;
        });
    if (page == FirstSteps::kLimitBreak)
        return std::any_of(characters.begin(), characters.end(), [](const auto& one) {
            constexpr std::uint32_t kSoon = 5;
            const auto data = WorldTables().CharacterTable.Find(one.code);
            return data && one.level.level + kSoon >= HighestLevel(one, *data);
        });
    return characters.size() > kFirstCompany;
}
bool FirstSteps::IsExperienced(const Belongings& owned) {
    return owned.inventory.character.characters.front().level.level >= kExperienced;
}

std::vector<std::uint64_t> FirstSteps::NewPages(const Belongings& owned) {
    std::vector<std::uint64_t> pages;
    const auto hidden = owned.flags.find(kMenuItems);
    for (const std::uint64_t page : kPages)
        if (hidden != owned.flags.end() && hidden->second.contains(page) && hidden->second.at(page) &&
            IsOfUse(page, owned))
            pages.push_back(page);
    return pages;
}

using Effect = Norwend::Network::mission_protocol::enum_norwendfacility_effect_type;

bool FirstSteps::HasFurnished(const Belongings& owned) {
    const auto has = [&](std::int32_t kind) {
        return std::ranges::any_of(owned.inventory.another.items, [&](const auto& item) {
            const auto row = WorldTables().NorwendFacilityTable.Find(item.itemcode);
            return row && static_cast<std::int32_t>(row->effectType) == kind;
        });
    };
    return has(Effect::crystal_digging_expansion) && has(Effect::world_map);
}
void FirstSteps::LeaveToBuy(Belongings& owned, bool isAll) {
    constexpr std::int32_t kKinds[] = {Effect::crystal_digging_expansion, Effect::world_map, Effect::pull_lottery};
    std::erase_if(owned.inventory.another.items, [&](const auto& item) {
        const auto row = WorldTables().NorwendFacilityTable.Find(item.itemcode);
        const auto* last = isAll ? std::end(kKinds) : std::begin(kKinds) + 1;
        const bool isSold = row && std::count(std::begin(kKinds), last, static_cast<int>(row->effectType));
        if (isSold)
            Facilities::Store(owned, item.serial);
        return isSold;
    });
}

bool FirstSteps::HasEnded(std::int64_t state, std::uint32_t step) {
    return state >> (step & 63) & 1;
}
std::uint32_t FirstSteps::Next(std::int64_t state) {
    for (std::uint32_t step = kCamera; step < kEnd; ++step)
        if (!HasEnded(state, step))
            return step < kMenu || state & kHasFought ? step : std::uint32_t{kEnd};
    return kEnd;
}

bool FirstSteps::IsFirstBattle(std::int64_t state) {
    return HasEnded(state, kMonster) && !(state & kHasFought) && !HasEnded(state, kMenu);
}

std::int64_t FirstSteps::StateOf(const Player& player) {
    const auto category = player.belongings.flags.find(FirstSteps::kTutorials);
    const auto none = player.belongings.flags.end();
    return category != none && category->second.contains(FirstSteps::kState) ? category->second.at(FirstSteps::kState)
                                                                             : 0;
}
bool FirstSteps::IsLearning(const Player& player) {
    return (StateOf(player) & kAll) != kAll && !IsExperienced(player.belongings);
}
bool FirstSteps::HasNothingToSkip(Player& player) {
    return (StateOf(player) & kAll) == kAll || LocalWorld::HasEnded(player, kSoup);
}
bool FirstSteps::HasSettledIn(Player& player) {
    return HasEnded(StateOf(player), kMenu) && (!player.isFirstVisit || LocalWorld::HasEnded(player, kSoup));
}
bool FirstSteps::HasTimeForGifts(Player& player) {
    return HasSettledIn(player) && !player.isTaught;
}

// From the step on that leads him there.
bool FirstSteps::HasWagon(const std::map<std::uint64_t, FlagsOfCategory>& flags) {
    const auto category = flags.find(kTutorials);
    if (category == flags.end() || !category->second.contains(kState))
        return false;
    return HasEnded(category->second.at(kState), kMenu);
}

}  // namespace LocalWorld
