/*
 * Sells time in areas that cost an item and sees to it that the stay ends. A paid request or the
 * spoken line SECONDS ends in Limit, which writes area and end into limits_ and sets a timer. That
 * timer and the client's arrival messages both come to TellLimit, which sends the end and, once it
 * is past, the notice to leave. The client's answer reaches OnTimeUp, which drops the entry and
 * has the player led out. A player has one entry at most, so a new limit replaces the old one.
 */
#include <algorithm>
#include <cmath>

#include "engine/Contains.h"
#include "localworld/Blocks.h"
#include "localworld/Topic.h"
#include "localworld/WorldTables.h"
#include "masterdata/FieldNpcData.h"
#include "masterdata/GENDER.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/WorldAreaData.h"
#include "protocol/enum_result_state.h"
#include "protocol/stack_item_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// Areas for which one pays, and where nobody stays for long.
class LimitedAreas : public Topic {
public:
    explicit LimitedAreas(Players& players) : Topic(players, "field") {
        On(&DispatcherServer::C2A_request_areamove_with_cost, &LimitedAreas::OnPaidWay);
        On(&DispatcherServer::C2A_end_area_initialize, &LimitedAreas::TellLimit);
        On(&DispatcherServer::C2A_end_block_change, &LimitedAreas::TellLimit);
        On(&DispatcherServer::C2A_response_leave_area_limited_time, &LimitedAreas::OnTimeUp);
        LineForAll("limit SECONDS", "everybody may stay in his area for so long", &LimitedAreas::SetLimit);
    }

private:
    void OnPaidWay(Player& player, std::uint32_t code, const std::vector<stack_item_struct>& paid) {
        const auto area = WorldTables().WorldAreaTable.Find(code);
        // Zero lots stands for an unknown area, one without a price, the wrong item, or not
        // exactly one stack. At a price of 3, a stack of 7 gives 7 / 3 = 2 lots; 6 are taken below
        // and one stays with him.
        const std::uint32_t lots =
            area && area->joinItemNum && paid.size() == 1 && paid[0].itemcode == area->joinItemCode
                ? paid[0].count / area->joinItemNum
                : 0;
        // Take comes last, so his belongings are not touched when the area or the number of lots
        // is refused.
        if (!lots || lots > area->joinItemLimitLot || !Blocks::RowOf(code, 1) ||
            !player.belongings.Take(paid[0].itemcode, lots * area->joinItemNum))
            return player.sender.A2C_response_areamove_with_cost(enum_result_state::error_less_item, paid);
        player.sender.A2C_response_areamove_with_cost(0, paid);
        // Noted before he is led there, so that TellLimit finds it on arrival. Two lots of 600
        // seconds make 1200.
        Limit(player, code, std::uint64_t{lots} * area->limitTime);
        players.OnLead.Raise(player, code);
    }
    void Limit(Player& player, std::uint32_t area, std::uint64_t seconds) {
        // The timer runs slightly past the end, so that TellLimit finds Now() >= end and also
        // sends the notice to leave.
        constexpr double kABit = 0.1;
        limits_[player.id] = {area, Now() + seconds * 1000};
        After(static_cast<double>(seconds) + kABit, [this, id = player.id] {
            // While his area is not built he is told nothing; his arrival calls TellLimit anyway.
            // If the limit was renewed meanwhile, this older timer merely repeats the new end.
            if (Player& late = players.Find(id); players.whereabouts.Of(late).isBuilt)
                TellLimit(late);
        });
    }
    // Also whenever he arrives there: his client forgets it on the way.
    void TellLimit(Player& player) {
        const auto limit = limits_.find(player.id);
        if (limit == limits_.end())
            return;
        const auto [area, end] = limit->second;
        // The limit holds for one area alone, so it lapses once he is found in another.
        if (area != players.whereabouts.Of(player).area)
            return void(limits_.erase(limit));
        player.sender.A2C_notify_area_limit_time(end);
        if (Now() >= end)
            player.sender.A2C_notify_leave_area_limited_time(0);
    }
    // His client says so once he has read it, or after the battle in which he was. That ends first.
    void OnTimeUp(Player& player) {
        const auto limit = limits_.find(player.id);
        if (limit == limits_.end() || Now() < limit->second.second)
            return;
        limits_.erase(limit);
        After(0, [this, id = player.id] { players.OnLead.Raise(players.Find(id), 0); });
    }

    void SetLimit(Player& player, std::uint64_t seconds) {
        Limit(player, players.whereabouts.Of(player).area, seconds);
        TellLimit(player);
        constexpr std::uint32_t kCounted = 5;
        // For 60 seconds the timers fire after 59 down to 55. For 3 seconds only three are set,
        // since seconds - left would wrap below zero.
        for (std::uint32_t left = 1; left <= std::min<std::uint64_t>(seconds, kCounted); ++left)
            After(static_cast<double>(seconds - left), [=, this, counted = &player] {
                // He may be gone by then, so the pointer is merely compared until it is found
                // among the players in the field.
                if (Contains(players.InField(), counted))
                    Count(*counted, left);
            });
    }
    // The nearest one of those who live there counts the last seconds aloud. Things have no gender.
    void Count(Player& player, std::uint32_t left) {
        const auto& here = players.whereabouts.Of(player).position;
        float least = 0;
        std::uint64_t nearest = 0;
        for (const auto& entry : Blocks::In(player.area, player.block)) {
            const auto row = WorldTables().FieldNpcTable.Find(static_cast<std::uint32_t>(entry.TypeID));
            const float distance = std::hypot(entry.Position.x - here.x, entry.Position.z - here.z);
            // Zero in nearest means nobody yet, so the first fitting one is taken whatever the
            // distance. At equal distances the earlier one stays. Height does not count.
            if (entry.Type != Blocks::BlockEventType::CHARACTER || !row ||
                row->gender == NorwendData::GENDER::UNKNOWN || (nearest && least <= distance))
                continue;
            least = distance;
            nearest = entry.UniqueID;
        }
        if (nearest)
            player.sender.A2C_blockobject_talk(static_cast<std::uint32_t>(nearest), left);
    }

    std::map<std::uint32_t, std::pair<std::uint32_t, std::uint64_t>> limits_;  // by player: in which area, until when
};
TOPIC(LimitedAreas);

}  // namespace LocalWorld
