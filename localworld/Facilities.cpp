/*
 * Looks after the facilities that a player owns and the places where they stand in his wagon. An
 * owned facility is an item in the inventory; one that stands somewhere also has an entry in
 * `wagon.facilities` with the same serial, and RowOf leads from that serial to its master data.
 * The wagon's level follows from its experience and decides which blocks are open. Both ways to
 * install go through the same test for free blocks.
 */
#include "Facilities.h"

#include <algorithm>
#include <optional>

#include "Clock.h"
#include "WorldTables.h"
#include "masterdata/NorwendFacilityBlockData.h"
#include "masterdata/NorwendFacilityData.h"
#include "masterdata/NorwendLevelTableData.h"
#include "masterdata/Rows.h"
#include "protocol/enum_norwendfacility_effect_type.h"

namespace LocalWorld::Facilities {

Ptr<const Row> RowOf(Belongings& owned, std::uint32_t serial) {
    const auto* item = owned.FindOther(serial);
    return item ? WorldTables().NorwendFacilityTable.Find(item->itemcode) : nullptr;
}
// The pointer leads into the vector, so it is good only until a facility is added or stored.
Installed* Find(Belongings& owned, std::uint32_t serial) {
    auto& all = owned.wagon.facilities;
    const auto found = std::find_if(all.begin(), all.end(), [=](const auto& one) { return one.serial == serial; });
    return found == all.end() ? nullptr : &*found;
}
Installed* FindKind(Belongings& owned, std::int32_t effectType) {
    for (Installed& installed : owned.wagon.facilities)
        if (const auto row = RowOf(owned, installed.serial); row && static_cast<int>(row->effectType) == effectType)
            return &installed;
    return nullptr;
}
std::uint32_t CountAlike(const Belongings& owned, std::uint64_t code) {
    const auto kindOf = [](std::uint64_t facility) {
        return NorwendData::OrEmpty(WorldTables().NorwendFacilityTable.Find(facility)).baseFacilityCode;
    };
    const auto kind = kindOf(code);
    // A base code of zero means no kind at all. Without the check, an unknown code would be like
    // each item that has no base code either.
    const auto isAlike = [&](const auto& item) { return kind && kindOf(item.itemcode) == kind; };
    return static_cast<std::uint32_t>(std::ranges::count_if(owned.inventory.another.items, isAlike));
}

static const NorwendData::NorwendLevelTableData& LevelRowOf(const Belongings& owned) {
    Ptr<const NorwendData::NorwendLevelTableData> best;
    // Takes the row with the highest total that the wagon's experience has reached, in whatever
    // order the rows come. The table must have a row that starts at 0, or `best` could stay null.
    for (const auto& [level, row] : WorldTables().NorwendLevelTable)
        if (row->totalExp <= owned.wagon.exp && (!best || row->totalExp > best->totalExp))
            best = row;
    return *best;
}
std::uint32_t LevelOf(const Belongings& owned) {
    return LevelRowOf(owned).level;
}

std::uint32_t ExperienceOfUpgrade(const Row& before) {
    constexpr std::uint32_t kFirst = 100;  // and four times that for the second one
    // It grows with the square of the level: 100 from level 1, 400 from level 2, 900 from level 3.
    return kFirst * before.level * before.level;
}
std::uint32_t ExperienceOfUpgrades(const Belongings& owned) {
    const auto& table = WorldTables().NorwendFacilityTable;
    std::uint32_t experience = 0;
    for (const auto& item : owned.inventory.another.items)
        for (auto row = table.Find(item.itemcode); row;) {
            // Goes back from what he owns to what it was made from, step by step. A facility of
            // level 3 adds 400 for its last upgrade and 100 for the one before. The level has to
            // fall with each step, so rows that lead to each other in a circle can't keep the loop
            // going.
            const auto before = Norwend::Zoz::FirstRow(table, &Row::evolutionCode, row->code);
            row = before && before->level < row->level ? before : nullptr;
            experience += row ? ExperienceOfUpgrade(*row) : 0;
        }
    return experience;
}

// ---- Places

static bool IsOpen(const Belongings& owned, std::uint32_t floor, std::uint32_t x, std::uint32_t z) {
    const auto floors = WorldTables().NorwendFacilityBlockTable.Find(LevelRowOf(owned).facilityBlockTableCode);
    // Rows are found by an 8-bit number, so a `z` of 256 would turn into 0 without the check. A
    // block is open where its row holds 0; whatever lies outside the table is closed.
    const auto row = z < 256 ? floors.Find(floor).Find(static_cast<std::uint8_t>(z)) : nullptr;
    return row && x < row->x.size() && row->x[x] == 0;
}
static bool Covers(const Place& place, std::uint32_t size, std::uint32_t floor, std::uint32_t x, std::uint32_t z) {
    // The differences are unsigned: left of the place they wrap around to a huge number, which is
    // never below `size`. One comparison thus tests both edges.
    return place.floor == floor && x - place.x < size && z - place.z < size;
}
// Nothing but `serial` stands on a square of so many blocks a side.
static bool IsFree(Belongings& owned, const Place& place, std::uint32_t size, std::uint32_t serial = 0) {
    // `i` runs through the square row by row: with a size of 2, 3 stands for the block one further
    // in both directions.
    for (std::uint32_t i = 0; i < size * size; ++i) {
        const std::uint32_t x = place.x + i % size, z = place.z + i / size;
        const auto isThere = [&](const Installed& other) {
            const auto row = other.serial == serial ? nullptr : RowOf(owned, other.serial);
            return row && Covers(other.grid, row->requiredBlock, place.floor, x, z);
        };
        const auto& others = owned.wagon.facilities;
        if (!IsOpen(owned, place.floor, x, z) || std::any_of(others.begin(), others.end(), isThere))
            return false;
    }
    return true;
}

bool Install(Belongings& owned, std::uint32_t serial, const Place& place) {
    // Its own serial is passed on, so that a facility may move to a place that overlaps its
    // present one.
    if (!RowOf(owned, serial) || !IsFree(owned, place, RowOf(owned, serial)->requiredBlock, serial))
        return false;
    // Moving changes only the place: the time at which it was first installed stays.
    if (Installed* installed = Find(owned, serial)) {
        installed->grid = place;
        return true;
    }
    Installed installed;
    installed.serial = serial;
    installed.grid = place;
    installed.time = Now();
    owned.wagon.facilities.push_back(installed);
    return true;
}
// Of a square of so many blocks a side.
static std::ptrdiff_t CountBeside(Belongings& owned, const Place& place, std::uint32_t size) {
    return std::ranges::count_if(owned.wagon.facilities, [&](const Installed& other) {
        const auto row = RowOf(owned, other.serial);
        const std::uint32_t otherSize = row ? row->requiredBlock : 1;
        // Two spans are near when they overlap or touch, and corners count as well. From 0 with a
        // size of 2, another at 2 is near, but one at 3 is not.
        const auto isNear = [=](std::uint32_t a, std::uint32_t b) { return a <= b + otherSize && b <= a + size; };
        return other.grid.floor == place.floor && isNear(place.x, other.grid.x) && isNear(place.z, other.grid.z);
    });
}
// With nothing beside it, as long as any floor has such a place: on the emptier one of the first two, else above them.
// A square stays free there for what is larger.
bool Install(Belongings& owned, std::uint32_t serial) {
    constexpr std::uint32_t kBlocks = 6, kLarge = 2, kTop = 3;
    const auto row = RowOf(owned, serial);
    if (!row)
        return false;
    const auto& all = owned.wagon.facilities;
    const auto countOn = [&](std::uint32_t floor) {
        return std::ranges::count_if(all, [=](const auto& one) { return one.grid.floor == floor; });
    };
    // With equally many on both, floor 1 comes first.
    const std::uint32_t first = countOn(1) > countOn(2) ? 2 : 1;
    std::optional<std::pair<std::ptrdiff_t, Place>> best;  // the least crowded
    for (const std::uint32_t floor : {first, 3 - first, kTop}) {
        std::vector<Place> places, squares;
        for (std::uint32_t i = 0; i < kBlocks * kBlocks; ++i) {
            const Place place{floor, i % kBlocks, i / kBlocks, 0};
            if (IsFree(owned, place, row->requiredBlock, serial))
                places.push_back(place);
            // No serial is given here: a square counts as free only if nothing stands on it, not
            // even the facility in question.
            if (IsFree(owned, place, kLarge))
                squares.push_back(place);
        }
        for (const Place& place : places) {
            // It is enough that one free square of 2 by 2 doesn't overlap the place. The top floor
            // needn't keep one.
            const bool leavesRoom = floor == kTop || std::ranges::any_of(squares, [&](const Place& square) {
                                        return square.x + kLarge <= place.x ||
                                               place.x + row->requiredBlock <= square.x ||
                                               square.z + kLarge <= place.z || place.z + row->requiredBlock <= square.z;
                                    });
            constexpr std::ptrdiff_t kTight = 3;  // worse than so many neighbours
            // Less is better. A place with nobody beside it that takes the last square gets 3 and
            // loses to one with two neighbours that leaves a square.
            const std::ptrdiff_t worth = CountBeside(owned, place, row->requiredBlock) + (leavesRoom ? 0 : kTight);
            // Only a lower value replaces the best one, so among equals the earlier floor and
            // block win.
            if (!best || worth < best->first)
                best.emplace(worth, place);
        }
    }
    return best && Install(owned, serial, best->second);
}
void Store(Belongings& owned, std::uint32_t serial) {
    // Only the place is given up: the item stays in the inventory. Nothing happens if it stands
    // nowhere.
    std::erase_if(owned.wagon.facilities, [=](const Installed& one) { return one.serial == serial; });
}

}  // namespace LocalWorld::Facilities
