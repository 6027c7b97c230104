/*
 * Looks up what a block of an area holds, from its row in the master table and from the event
 * entries in its files. In is the base: it loads the entries and drops those that are commented
 * out, and the searches for a gate, a place or a unit run over its result, so they don't meet a
 * disabled entry. Matches are handed out as copies, because the loaded list ends with the call.
 */
#include "Blocks.h"

#include <algorithm>

#include "localworld/Players.h"
#include "localworld/WorldTables.h"
#include "masterdata/BlockData.h"
#include "masterdata/Rows.h"
#include "protocol/enum_event_type.h"

namespace LocalWorld {

using Blocks::BlockEventData, Norwend::Zoz::BlockEvents::Entries;

static std::size_t CountBlocks(std::uint32_t area) {
    return Norwend::Zoz::AllRows(WorldTables().BlockTable, &NorwendData::BlockData::areaCode, area).size();
}
Ptr<const NorwendData::BlockData> Blocks::RowOf(std::uint32_t area, std::uint32_t block) {
    return Norwend::Zoz::FirstRow(WorldTables().BlockTable, [=](const NorwendData::BlockData& row) {
        return row.areaCode == area && row.blockId == block;
    });
}
bool Blocks::IsDungeon(std::uint32_t area) {
    return CountBlocks(area) == 1;
}
Entries Blocks::In(std::uint32_t area, std::uint32_t block) {
    Entries entries =
        Norwend::Zoz::BlockEvents::Load(Norwend::Zoz::BlockEvents::FolderFor(area, block, CountBlocks(area)));
    std::erase_if(entries, [](const BlockEventData& entry) { return entry.IsCommentOut; });
    return entries;
}

static std::optional<BlockEventData> Find(const Entries& entries, std::uint64_t id, bool isPlace) {
    const auto found = std::ranges::find_if(entries, [=](const BlockEventData& entry) {
        // An id alone doesn't decide: the entry must also be a LOCATION, or not be one, as asked.
        // So a unit is not returned for a place that bears the same id.
        return entry.UniqueID == id && (entry.Type == Blocks::BlockEventType::LOCATION) == isPlace;
    });
    return found == entries.end() ? std::nullopt : std::optional(*found);
}
std::optional<BlockEventData> Blocks::GateIn(std::uint32_t area, std::uint32_t block) {
    const auto entries = In(area, block);
    const auto found = std::ranges::find_if(entries, [](const BlockEventData& entry) {
        return entry.Type == BlockEventType::LOCATION &&
               entry.EventType == Norwend::Network::mission_protocol::enum_event_type::blockmove;
    });
    return found == entries.end() ? std::nullopt : std::optional(*found);
}
std::optional<BlockEventData> Blocks::FindPlace(std::uint32_t area, std::uint32_t block, std::uint64_t id) {
    return Find(In(area, block), id, true);
}
std::optional<BlockEventData> Blocks::FindUnit(const Player& player, std::uint32_t id) {
    return Find(In(player.area, player.block), id, false);
}
bool Blocks::IsMonster(const Player& player, std::uint32_t id) {
    constexpr std::uint32_t kFirstMonster = 11, kFirstPlayer = 1'000'000;  // of those whom nobody has placed
    const auto unit = FindUnit(player, id);
    // An entry decides by its type, whatever its id. Without one the range decides: 11 and 999999
    // are monsters, 10 and 1000000 are not.
    return unit ? unit->Type == BlockEventType::MONSTER : kFirstMonster <= id && id < kFirstPlayer;
}

}  // namespace LocalWorld
