#include <algorithm>
#include <map>
#include <optional>
#include <utility>

#include "localworld/Blocks.h"
#include "localworld/Clock.h"
#include "localworld/QuestKinds.h"
#include "localworld/Topic.h"
#include "localworld/WorldTables.h"
#include "masterdata/DataUtility.h"
#include "masterdata/MobData.h"
#include "masterdata/QuestData.h"
#include "masterdata/Rows.h"
#include "protocol/drama_struct.h"
#include "protocol/enum_event_type.h"
#include "protocol/enum_feed_category.h"
#include "protocol/quest_clear_type.h"
#include "protocol/vector3_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// A player is led to where his quest goes on.
class QuestWays : public Topic {
public:
    explicit QuestWays(Players& players) : Topic(players) {
        On(&DispatcherServer::C2A_request_start_auto_questtarget_move, &QuestWays::OnWay);
        On(&DispatcherServer::C2A_end_area_initialize, &QuestWays::OnArrival);
        On(&DispatcherServer::C2A_end_block_change, &QuestWays::OnArrival);
        On(&DispatcherServer::C2A_request_battle_team_get_flag, &QuestWays::OnFree);
    }

private:
    using Row = NorwendData::QuestData;
    struct Arrival {               // in his block
        std::uint32_t ledFor = 0;  // to whose way his client may ask again
        SteadyClock::time_point at = SteadyClock::time_point::min();
    };

    void OnArrival(Player& player) { arrivals_[player.id] = {player.ledFor, SteadyClock::now()}; }
    // His client asks for that once he has read and heard all that an arrival brings, however long it has taken.
    void OnFree(Player& player) { arrivals_[player.id].at = SteadyClock::now(); }
    // Once, and soon after he can move: later on he asks himself.
    static bool GoesOn(Arrival& arrival, std::uint32_t code) {
        constexpr std::chrono::seconds kPatience{3};
        return std::exchange(arrival.ledFor, 0) == code && SteadyClock::now() < arrival.at + kPatience;
    }

    // To whoever is meant, or to a place: first through the gate, where that is in the other block. In another area the
    // client leads there first. What can be done anywhere begins here.
    void OnWay(Player& player, std::uint32_t code) {
        const bool goesOn = GoesOn(arrivals_[player.id], code);
        const auto row = WorldTables().QuestTable.Find(code);
        if (!row || (row->areaCode && row->areaCode != player.area))
            return;
        if (row->areaCode && row->blockid != player.block)
            return LeadToGate(player);  // behind it the client asks again
        player.ledFor = code;
        if (QuestKinds::IsFollowed(player, *row))
            player.sender.A2C_update_feed_auto(
                Norwend::Zoz::DataUtility::GenerateFeedId(enum_feed_category::active, QuestKinds::Of(*row), 0));
        if (row->npcindexid)
            player.sender.A2C_show_moveguide_objectid(true, row->npcindexid);
        else if (const auto place = Blocks::FindPlace(player.area, player.block, row->locationid))
            player.sender.A2C_show_moveguide(true, {place->Position.x, place->Position.y, place->Position.z});
        else if (row->clearType == quest_clear_type::fishing_count)
            LeadToWater(player, goesOn);
        else if (const std::uint32_t monster = MonsterFor(player, *row);
                 !row->areaCode && player.fought.contains(monster))
            LeadToGate(player);  // all are beaten here, and behind it there are others
        else if (monster)
            player.sender.A2C_show_moveguide_objectid(true, monster);
    }
    // To the nearest: here, behind the gate, or wherever the map shows some. Whoever has come for something else isn't
    // told that there are no fish, while his client goes on with the way that he had before.
    static void LeadToWater(Player& player, bool goesOn) {
        constexpr std::uint32_t kNoFish = 117, kBlocks = 2;
        if (const auto water = WaterIn(player.area, player.block))
            return player.sender.A2C_show_moveguide(true, {water->x, water->y, water->z});
        if (Blocks::IsDungeon(player.area))
            return;  // no map leads out of it
        if (WaterIn(player.area, kBlocks + 1 - player.block))
            return LeadToGate(player);
        if (!goesOn)
            player.sender.A2C_play_drama({.code = kNoFish, .index = 1});
    }
    static std::optional<Vector3> WaterIn(std::uint32_t area, std::uint32_t block) {
        for (const auto& place : Blocks::In(area, block))
            if (place.Type == Blocks::BlockEventType::LOCATION && place.EventType == enum_event_type::fishing_spot)
                return place.Position;
        return std::nullopt;
    }
    static void LeadToGate(Player& player) {
        if (const auto gate = Blocks::GateIn(player.area, player.block))
            player.sender.A2C_show_moveguide(true, {gate->Position.x, gate->Position.y, gate->Position.z});
    }
    // Of those that the quest is about the one whom he hasn't fought for longest: the others may still be away.
    static std::uint32_t MonsterFor(const Player& player, const Row& row) {
        const auto foughtAt = [&](std::uint32_t id) {
            const auto fought = player.fought.find(id);
            return fought == player.fought.end() ? SteadyClock::time_point::min() : fought->second;
        };
        const auto kinds = Norwend::Zoz::AllRows(WorldTables().MobTable, &NorwendData::MobData::baseCharacterCode,
                                                 row.clearParam1);  // some of a kind have names of their own
        const auto isMeant = [&](const std::string& name) {
            return !row.clearParam1 ||
                   std::ranges::any_of(kinds, [&](const auto& mob) { return mob->name.Str() == name; });
        };
        std::uint32_t found = 0;
        for (const auto& unit : Blocks::In(player.area, player.block))
            if (const auto id = static_cast<std::uint32_t>(unit.UniqueID);
                unit.Type == Blocks::BlockEventType::MONSTER && isMeant(unit.UnitName) &&
                (!found || foughtAt(id) < foughtAt(found)))
                found = id;
        return found;
    }

    std::map<std::uint32_t, Arrival> arrivals_;  // by account
};
TOPIC(QuestWays);

}  // namespace LocalWorld
