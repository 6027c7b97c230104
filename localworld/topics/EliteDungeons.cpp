/*
 * Sells entry to the elite dungeons and longer stays for mana. Joining and staying on both go
 * through Pay and then add the dungeon's boost for the count bought; leaving for an area that is
 * no elite dungeon takes that boost away. The player's area decides which dungeon he is in, by the
 * locationCode of its row.
 */
#include "localworld/Gathered.h"
#include "localworld/GrowthCosts.h"
#include "localworld/Mana.h"
#include "localworld/Topic.h"
#include "localworld/WorldTables.h"
#include "masterdata/EliteDungeonData.h"
#include "masterdata/Rows.h"
#include "protocol/enum_result_state.h"
#include "protocol/extra_field_conditon_struct.h"
#include "protocol/player_elite_dungeon_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;
using NorwendData::EliteDungeonData;

// The elite dungeons are open to everybody who pays with mana. A boost keeps him there, and whoever wants to stay
// longer pays for more of it.
class EliteDungeons : public Topic {
public:
    explicit EliteDungeons(Players& players) : Topic(players) {
        On(&DispatcherServer::C2A_request_elite_dungeon_list, &EliteDungeons::OnList);
        On(&DispatcherServer::C2A_request_join_elite_dungeon, &EliteDungeons::OnJoin);
        On(&DispatcherServer::C2A_request_update_extra_field_conditon, &EliteDungeons::OnMoreTime);
        players.OnAreaLeft.Add(this, &EliteDungeons::OnAreaLeft);
    }

private:
    // Null if the area is no elite dungeon, which callers use as the test for being in one.
    static Ptr<const EliteDungeonData> DungeonIn(std::uint32_t area) {
        return Norwend::Zoz::FirstRow(WorldTables().EliteDungeonTable, &EliteDungeonData::locationCode, area);
    }
    // An unknown dungeon or a count of 0 is refused before the price is asked; then ChangeMana
    // decides. The price is widened to a signed type before it is negated: 50 for a count of 3
    // makes -150, not a wrapped number.
    bool Pay(Player& player, Ptr<const EliteDungeonData> dungeon, std::uint32_t count) {
        return dungeon && count &&
               ChangeMana(player.belongings.wagon.mana,
                          -std::int64_t{ManaPrice(players, player, dungeon->mana)} * count);
    }
    void OnList(Player& player) {
        std::vector<player_elite_dungeon_struct> dungeons;
        for (const auto& dungeon : WorldTables().EliteDungeonTable)
            dungeons.push_back({dungeon.key});
        player.sender.A2C_response_elite_dungeon_list(dungeons);
    }
    void OnJoin(Player& player, std::uint32_t code, std::uint32_t count) {
        const auto dungeon = WorldTables().EliteDungeonTable.Find(code);
        if (!Pay(player, dungeon, count))
            return player.sender.A2C_responset_join_elite_dungeon(enum_result_state::error_invalid);
        // Done only after payment, and before the journey begins.
        Gathered::Forget(player, dungeon->locationCode);
        player.Boost(dungeon->buffItemCode, count);  // else he is asked at once whether he wants to stay
        players.OnTravel.Raise(player, dungeon->locationCode, 1, 0);
    }
    void OnMoreTime(Player& player, std::uint32_t count) {
        // The dungeon comes from where he is, so outside of one Pay refuses the null row.
        const auto dungeon = DungeonIn(player.area);
        if (!Pay(player, dungeon, count))
            return player.sender.A2C_response_update_extra_field_conditon(enum_result_state::error_invalid, {});
        player.sender.A2C_update_norwend_mana(player.belongings.wagon.mana);
        player.sender.A2C_response_update_extra_field_conditon(0, {});
        player.Boost(dungeon->buffItemCode, count);
    }
    // What he has paid for opens nothing outside: coming back costs mana again.
    void OnAreaLeft(Player& player, std::uint32_t area) {
        const auto left = DungeonIn(area);
        // By now whereabouts gives the area he has gone to. On the way from one elite dungeon to
        // another he keeps his boosts.
        if (!left || DungeonIn(players.whereabouts.Of(player).area))
            return;
        std::erase_if(player.boosts, [&](const auto& boost) { return boost.from_item_code == left->buffItemCode; });
        player.sender.A2C_notify_update_boost(player.boosts);
    }
};
TOPIC(EliteDungeons);

}  // namespace LocalWorld
