/*
 * Records which squares of a block a player has seen, as 64 bits under the pair of area and block,
 * and pays out a reward once a block is complete. OnFog adds squares, OnRegionFogs reports them by
 * region, and OnReward checks them before it gives anything. Two console lines set the same data,
 * or the wagon's mana, directly.
 */
#include <utility>

#include "localworld/Blocks.h"
#include "localworld/Costs.h"
#include "localworld/Mana.h"
#include "localworld/Topic.h"
#include "localworld/WorldTables.h"
#include "masterdata/BlockData.h"
#include "masterdata/Rows.h"
#include "masterdata/WorldAreaData.h"
#include "protocol/enum_result_state.h"
#include "protocol/mapfog_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// What players keep of their maps: how much of each block they have seen, and what that has brought them.
class Maps : public Topic {
public:
    explicit Maps(Players& players) : Topic(players, "maps") {
        On(&DispatcherServer::C2A_request_update_mapfog, &Maps::OnFog);
        On(&DispatcherServer::C2A_request_get_region_mapfog, &Maps::OnRegionFogs);
        On(&DispatcherServer::C2A_request_get_reward_mapfog, &Maps::OnReward);
        LineForConnected("explore", "everybody has seen all of the world, which counts at his next arrival",
                         &Maps::Explore);
        LineForConnected("mana COUNT", "everybody's wagon has so much", &Maps::SetMana);
    }

private:
    // All 64 bits set: the state in which OnReward takes a block as fully seen.
    static constexpr std::uint64_t kAll = ~std::uint64_t{0};
    void OnFog(Player& player, std::uint32_t area, std::uint32_t block, std::uint64_t squares) {
        // Squares are only added: seen 0011 and reported 0110 make 0111. A client that reports
        // just its latest squares loses none of the earlier ones.
        player.seen[{area, block}].squares |= squares;
        player.sender.A2C_response_update_mapfog(0, player.seen[{area, block}].isRewarded);
    }
    void OnRegionFogs(Player& player, std::uint32_t region) {
        std::vector<mapfog_struct> fogs;
        for (const auto& block : Norwend::Zoz::AllRows(WorldTables().BlockTable))
            if (NorwendData::OrEmpty(WorldTables().WorldAreaTable.Find(block->areaCode)).mapRegionCode == region) {
                const Player::Seen& seen = player.seen[{block->areaCode, block->blockId}];
                // The client gets the fog under sameBlockFogId, while the player's progress is
                // kept by area and block.
                fogs.push_back({block->sameBlockFogId, seen.squares, seen.isRewarded});
            }
        player.sender.A2C_response_get_region_mapfog(region, fogs);
    }
    void Explore(Player& player) {
        // Only the squares change. isRewarded stays, so rewards not yet taken can still be asked
        // for.
        for (const auto& block : Norwend::Zoz::AllRows(WorldTables().BlockTable))
            player.seen[{block->areaCode, block->blockId}].squares = kAll;
        for (const std::uint32_t region : {1u, 2u})
            OnRegionFogs(player, region);
    }
    void OnReward(Player& player, std::uint32_t area, std::uint32_t block) {
        Player::Seen& seen = player.seen[{area, block}];
        const auto row = Blocks::RowOf(area, block);
        // The exchange must come last: it marks the reward as taken only if the block exists and
        // is fully seen. A second request gets the old true back and is refused.
        if (!row || seen.squares != kAll || std::exchange(seen.isRewarded, true))
            return player.sender.A2C_response_get_reward_mapfog(enum_result_state::error_invalid, area, block, {}, {});
        // Gathers for the answer what the loop puts into the belongings.
        StackItems items;
        for (const auto& reward : row->fogRewardList) {
            AddTo(items, reward.itemCode, reward.count);
            player.belongings.Give(reward.itemCode, reward.count);
        }
        player.sender.A2C_response_get_reward_mapfog(0, area, block, items, {});
    }
    void SetMana(Player& player, std::uint32_t mana) {
        // The qualifier is needed, since this method hides the free function of the same name. The
        // answer then tells the value that is stored, not the one asked for.
        LocalWorld::SetMana(player.belongings.wagon.mana, mana);
        player.sender.A2C_update_norwend_mana(player.belongings.wagon.mana);
    }
};
TOPIC(Maps);

}  // namespace LocalWorld
