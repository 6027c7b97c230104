#include <algorithm>
#include <utility>

#include "localworld/Blocks.h"
#include "localworld/GrowthCosts.h"
#include "localworld/Mana.h"
#include "localworld/Topic.h"
#include "masterdata/BlockData.h"
#include "masterdata/EliteDungeonData.h"
#include "masterdata/Rows.h"
#include "masterdata/WorldAreaData.h"
#include "protocol/enum_result_state.h"
#include "protocol/extra_field_conditon_struct.h"
#include "protocol/mapfog_struct.h"
#include "protocol/player_elite_dungeon_struct.h"
#include "protocol/warppost_favorite_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// What players keep of their maps: how much of each block they have seen, what that has brought them, and their
// favourite posts. The elite dungeons are open to everybody.
class Maps : public Topic {
public:
    explicit Maps(Players& players) : Topic(players, "maps") {
        On(&DispatcherServer::C2A_request_update_mapfog, &Maps::OnFog);
        On(&DispatcherServer::C2A_request_get_region_mapfog, &Maps::OnRegionFogs);
        On(&DispatcherServer::C2A_request_get_reward_mapfog, &Maps::OnReward);
        On(&DispatcherServer::C2A_request_warppost_favorite, &Maps::OnFavorites);
        On(&DispatcherServer::C2A_warppost_favorite_entry, &Maps::OnFavorite);
        On(&DispatcherServer::C2A_warppost_favorite_remove, &Maps::OnNoFavorite);
        On(&DispatcherServer::C2A_warppost_favorite_change_order_num, &Maps::OnFavoriteMoved);
        On(&DispatcherServer::C2A_request_elite_dungeon_list, &Maps::OnEliteDungeons);
        On(&DispatcherServer::C2A_request_update_extra_field_conditon, &Maps::OnEliteTime);
        LineForConnected("explore", "everybody has seen all of the world, which counts at his next arrival",
                         &Maps::Explore);
        LineForConnected("mana COUNT", "everybody's wagon has so much", &Maps::SetMana);
    }

private:
    // ---- Fog

    static constexpr std::uint64_t kAll = ~std::uint64_t{0};
    void OnFog(Player& player, std::uint32_t area, std::uint32_t block, std::uint64_t squares) {
        player.seen[{area, block}].squares |= squares;
        player.sender.A2C_response_update_mapfog(0, player.seen[{area, block}].isRewarded);
    }
    void OnRegionFogs(Player& player, std::uint32_t region) {
        std::vector<mapfog_struct> fogs;
        for (const auto& block : Norwend::Zoz::AllRows(WorldTables().BlockTable))
            if (NorwendData::OrEmpty(WorldTables().WorldAreaTable.Find(block->areaCode)).mapRegionCode == region) {
                const Player::Seen& seen = player.seen[{block->areaCode, block->blockId}];
                fogs.push_back({block->sameBlockFogId, seen.squares, seen.isRewarded});
            }
        player.sender.A2C_response_get_region_mapfog(region, fogs);
    }
    void Explore(Player& player) {
        for (const auto& block : Norwend::Zoz::AllRows(WorldTables().BlockTable))
            player.seen[{block->areaCode, block->blockId}].squares = kAll;
        for (const std::uint32_t region : {1u, 2u})
            OnRegionFogs(player, region);
    }
    void OnReward(Player& player, std::uint32_t area, std::uint32_t block) {
        Player::Seen& seen = player.seen[{area, block}];
        const auto row = Blocks::RowOf(area, block);
        if (!row || seen.squares != kAll || std::exchange(seen.isRewarded, true))
            return player.sender.A2C_response_get_reward_mapfog(enum_result_state::error_invalid, area, block, {}, {});
        StackItems items;
        for (const auto& reward : row->fogRewardList) {
            AddTo(items, reward.itemCode, reward.count);
            player.belongings.Give(reward.itemCode, reward.count);
        }
        player.sender.A2C_response_get_reward_mapfog(0, area, block, items, {});
    }

    // ---- Favourite posts, in their order

    void OnFavorites(Player& player) {
        std::vector<warppost_favorite_struct> favorites;
        for (const std::uint32_t post : player.favoritePosts)
            favorites.push_back({post, static_cast<std::uint32_t>(favorites.size())});
        player.sender.A2C_response_warppost_favorite(favorites);
    }
    void OnFavorite(Player& player, std::uint32_t post) {
        OnNoFavorite(player, post);
        player.favoritePosts.push_back(post);
    }
    void OnNoFavorite(Player& player, std::uint32_t post) { std::erase(player.favoritePosts, post); }
    void OnFavoriteMoved(Player& player, const warppost_favorite_struct& moved) {
        auto& posts = player.favoritePosts;
        if (std::erase(posts, moved.warppost_code))
            posts.insert(posts.begin() + std::min<std::ptrdiff_t>(moved.order_num, std::ssize(posts)),
                         moved.warppost_code);
    }

    // ---- Elite dungeons

    void OnEliteDungeons(Player& player) {
        std::vector<player_elite_dungeon_struct> dungeons;
        for (const auto& dungeon : WorldTables().EliteDungeonTable)
            dungeons.push_back({dungeon.key});
        player.sender.A2C_response_elite_dungeon_list(dungeons);
    }
    // Who is inside pays for more time.
    void OnEliteTime(Player& player, std::uint32_t count) {
        const auto dungeon = Norwend::Zoz::FirstRow(WorldTables().EliteDungeonTable,
                                                    &NorwendData::EliteDungeonData::locationCode, player.area);
        if (!dungeon || !count ||
            !ChangeMana(player.belongings.wagon.mana, -std::int64_t{ManaPrice(players, player, dungeon->mana)} * count))
            return player.sender.A2C_response_update_extra_field_conditon(enum_result_state::error_invalid, {});
        player.sender.A2C_update_norwend_mana(player.belongings.wagon.mana);
        player.sender.A2C_response_update_extra_field_conditon(0, {});
        player.Boost(dungeon->buffItemCode, count);
    }
    void SetMana(Player& player, std::uint32_t mana) {
        LocalWorld::SetMana(player.belongings.wagon.mana, mana);
        player.sender.A2C_update_norwend_mana(player.belongings.wagon.mana);
    }
};
TOPIC(Maps);

}  // namespace LocalWorld
