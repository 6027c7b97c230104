/*
 * Keeps the time at which a player gathered something, under a key made of area, block and place.
 * Note writes it, Has compares it with the clock, and Forget removes those of an area.
 */
#include "Gathered.h"

#include "localworld/OwnFlags.h"
#include "localworld/Players.h"
#include "localworld/WorldTables.h"
#include "masterdata/EliteDungeonData.h"
#include "masterdata/Rows.h"

namespace LocalWorld {

static constexpr int kAreaShift = 40, kBlockShift = 32;
// The place fills the lower 32 bits, the block the next 8, the area the rest: area 3, block 2 and
// place 5 give 0x30200000005. A block above 255 would run into the area.
static std::uint64_t KeyOf(const Spot& block, std::uint64_t place) {
    return std::uint64_t{block.area} << kAreaShift | std::uint64_t{block.block} << kBlockShift | place;
}

static bool IsPaidFor(std::uint32_t area) {
    return static_cast<bool>(
        Norwend::Zoz::FirstRow(WorldTables().EliteDungeonTable, &NorwendData::EliteDungeonData::locationCode, area));
}

bool Gathered::Has(Player& player, const Spot& block, std::uint64_t place) {
    constexpr std::int64_t kGrowth = 5 * 60 * 1000;
    const auto& all = player.belongings.flags[OwnFlags::kGathered];
    const auto found = all.find(KeyOf(block, place));
    // Time doesn't count here: the note holds until Forget drops it.
    if (found != all.end() && IsPaidFor(block.area))
        return true;
    // A missing note counts as fully grown. Four minutes give 240000, still below 300000; after
    // exactly five it has grown again.
    const std::int64_t since = found == all.end() ? kGrowth : static_cast<std::int64_t>(Now()) - found->second;
    return 0 <= since && since < kGrowth;  // below 0: somebody has set the clock back
}
void Gathered::Note(Player& player, const Spot& block, std::uint64_t place) {
    player.belongings.flags[OwnFlags::kGathered][KeyOf(block, place)] = static_cast<std::int64_t>(Now());
}
void Gathered::Forget(Player& player, std::uint32_t area) {
    std::erase_if(player.belongings.flags[OwnFlags::kGathered],
                  [=](const auto& entry) { return entry.first >> kAreaShift == area; });
}

}  // namespace LocalWorld
