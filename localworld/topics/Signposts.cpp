#include <algorithm>

#include "localworld/Blocks.h"
#include "localworld/Mana.h"
#include "localworld/OwnFlags.h"
#include "localworld/Topic.h"
#include "localworld/WorldTables.h"
#include "masterdata/Rows.h"
#include "masterdata/WarpPointData.h"
#include "protocol/areamove_candidate_struct.h"
#include "protocol/enum_event_type.h"
#include "protocol/enum_result_state.h"
#include "protocol/warppost_favorite_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// The posts from which a player goes to any other one that he knows, and those that he likes best.
class Signposts : public Topic {
public:
    explicit Signposts(Players& players) : Topic(players) {
        On(&DispatcherServer::C2A_request_areamove_candidate_list, &Signposts::OnCandidates);
        On(&DispatcherServer::C2A_request_areamove, &Signposts::OnWarp);
        On(&DispatcherServer::C2A_request_warppost_favorite, &Signposts::OnFavorites);
        On(&DispatcherServer::C2A_warppost_favorite_entry, &Signposts::OnFavorite);
        On(&DispatcherServer::C2A_warppost_favorite_remove, &Signposts::OnNoFavorite);
        On(&DispatcherServer::C2A_warppost_favorite_change_order_num, &Signposts::OnFavoriteMoved);
        players.OnPlace.Add(this, &Signposts::OnPlace);
    }

private:
    // Everybody knows the posts of first blocks and of events; those behind them have to be found.
    static bool IsKnown(Player& player, const NorwendData::WarpPointData& point) {
        return point.ignoreOpenFlag || point.areaBlockId == 1 || player.belongings.flags[OwnFlags::kPosts][point.id];
    }
    void OnPlace(Player& player, const Blocks::BlockEventData& place) {
        if (place.EventType != enum_event_type::warppost)
            return;
        const Spot& here = players.whereabouts.Of(player);
        for (const auto& point : Norwend::Zoz::AllRows(WorldTables().WarpPointTable))
            if (point->worldAreaCode == here.area && point->areaBlockId == here.block && !IsKnown(player, *point)) {
                player.belongings.flags[OwnFlags::kPosts][point->id] = 1;
                player.sender.A2C_open_warppost(point->id, kManaForAWay);
            }
    }
    void OnCandidates(Player& player) {
        std::vector<areamove_candidate_struct> candidates;
        for (const auto& point : Norwend::Zoz::AllRows(WorldTables().WarpPointTable))
            if (IsKnown(player, *point))
                candidates.push_back({point->id, kManaForAWay});
        player.sender.A2C_response_areamove_candidate_list(candidates);
    }
    void OnWarp(Player& player, std::uint32_t warpPointId) {
        const auto point = WorldTables().WarpPointTable.Find(warpPointId);
        if (!point)
            return player.sender.A2C_response_areamove(enum_result_state::error_invalid);
        player.enigma = 0;  // whoever goes away that way has left them
        player.isInWar = false;
        players.OnTravel.Raise(player, point->worldAreaCode, point->areaBlockId, 0);
    }

    // ---- Favourites, in their order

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
};
TOPIC(Signposts);

}  // namespace LocalWorld
