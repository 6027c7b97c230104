#include "FieldBlocks.h"

#include "localworld/Blocks.h"
#include "localworld/Gathered.h"
#include "localworld/Players.h"
#include "localworld/QuestChanges.h"
#include "localworld/WorldTables.h"
#include "masterdata/BlockData.h"
#include "masterdata/FieldNpcData.h"
#include "masterdata/Rows.h"
#include "masterdata/WarpPointData.h"
#include "protocol/enum_baseobject_type.h"
#include "protocol/enum_blockobjectstate_type.h"
#include "protocol/enum_event_type.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;
using Blocks::BlockEventData;
using Blocks::BlockEventType;

baseinformation_struct ObjectAt(const Spot& spot, std::uint32_t id, std::uint32_t type, std::uint64_t code,
                                const std::string& name) {
    baseinformation_struct base;
    base.objectid = id;
    base.type = type;
    base.code = code;
    base.name = name;
    base.level = 1;
    base.position = {spot.area, 1, spot.block, spot.position};
    base.scale = {1, 1, 1};
    return base;
}

vector3_direction_struct PositionOf(const BlockEventData& entry) {
    return {entry.Position.x, entry.Position.y, entry.Position.z, static_cast<std::uint32_t>(entry.RotationY)};
}

blockobject_struct Inhabitant(const BlockEventData& entry, const Spot& block) {
    const bool isMonster = entry.Type == BlockEventType::MONSTER;
    blockobject_struct one;
    one.state = enum_blockobjectstate_type::normal;
    one.tapmode = entry.TapMode;
    one.blocknpctableindex = static_cast<std::uint32_t>(isMonster ? entry.TypeID : entry.UniqueID);  // as in quests
    one.baseinformatin =
        ObjectAt({block.area, block.block, PositionOf(entry)}, static_cast<std::uint32_t>(entry.UniqueID),
                 isMonster ? enum_baseobject_type::monstercharacter : enum_baseobject_type::npccharacter,
                 static_cast<std::uint64_t>(entry.TypeID), entry.UnitName);
    if (entry.EventType == enum_event_type::battle)
        one.eventarg = {entry.EventIndex};
    return one;
}

static eventlocation_struct PlaceIn(const BlockEventData& entry) {
    eventlocation_struct place;
    place.eventlocid = static_cast<std::uint32_t>(entry.UniqueID);
    place.type = static_cast<std::uint32_t>(entry.BlockRectType);
    place.position = PositionOf(entry);
    place.scale = {entry.Scale.x, entry.Scale.y, entry.Scale.z};
    place.active = entry.IsActive;
    place.locationtype = static_cast<std::uint32_t>(entry.EventType);
    place.typeargs = entry.Arguments();
    return place;
}

// Where ways begin: the table knows it by its number in the area.
static void AddPost(std::vector<blockobject_struct>& inhabitants, const BlockEventData& place, const Spot& block) {
    constexpr std::uint32_t kPost = 8, kObject = 9;  // from 11 on they would be monsters
    const auto npc = WorldTables().FieldNpcTable.Find(kPost);
    for (const auto& point : Norwend::Zoz::AllRows(WorldTables().WarpPointTable))
        if (npc && point->worldAreaCode == block.area && point->areaBlockId == block.block) {
            BlockEventData post;
            post.Type = BlockEventType::CHARACTER;
            post.UniqueID = kObject;
            post.TypeID = kPost;
            post.UnitName = npc->name.Str();
            post.TapMode = false;
            post.Position = place.Position;
            post.RotationY = 90;
            inhabitants.push_back(Inhabitant(post, block));
            inhabitants.back().blocknpctableindex = point->uniqueId;
        }
}

block_data_struct BlockFor(Players& players, Player& player, std::uint32_t area, std::uint32_t block) {
    const Spot here{area, block};
    block_data_struct data;
    data.blockid = block;
    const auto row = Blocks::RowOf(area, block);
    data.background.mapcode = row ? row->mapId : 1;
    const Player::Seen& seen = player.seen[{area, block}];
    // There is nothing to explore in a dungeon: a hall is seen whole.
    data.fog = Blocks::IsDungeon(area) ? ~std::uint64_t{0} : seen.squares;
    data.fog_received_reward = Blocks::IsDungeon(area) || seen.isRewarded;
    data.fog_blockid = block;
    for (const auto& entry : Blocks::In(area, block)) {
        if (entry.Type != BlockEventType::LOCATION) {
            if (const auto now = QuestChanges::AsOfNow(player, entry))
                data.blockobjects.push_back(Inhabitant(*now, here));
            continue;
        }
        data.eventlocations.push_back(PlaceIn(entry));
        data.eventlocations.back().active &= !Gathered::Has(player, here, entry.UniqueID);
        if (entry.EventType == enum_event_type::warppost)
            AddPost(data.blockobjects, entry, here);
    }
    for (const auto& one : players.raidBoss)
        if (const auto& there = one.baseinformatin.position; there.areacode == area && there.blockid == block)
            data.blockobjects.push_back(one);
    return data;
}

}  // namespace LocalWorld
