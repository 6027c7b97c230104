/*
 * Builds a small map of each side's field from the war's current state and sends both in one
 * answer. Guards stand at coordinates of their own, whereas the players' side is lined up in rows
 * by the number of objects already on the map, so there the order of placing matters.
 */
#include <algorithm>

#include "localworld/Topic.h"
#include "localworld/War.h"
#include "protocol/war_mini_map_information_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// Small maps of both sides' fields: who stands there, and what they have built.
class WarMaps : public Topic {
public:
    explicit WarMaps(Players& players) : Topic(players) {
        On(&DispatcherServer::C2A_request_war_mini_map, &WarMaps::OnMaps);
    }

private:
    using Map = war_mini_map_information_struct;

    void OnMaps(Player& player) { player.sender.A2C_response_war_mini_map(Theirs(), Ours()); }

    Map Theirs() {
        // The answer then carries an empty map for the enemy; Ours is filled in regardless.
        if (!war_.IsDrawn())
            return {};
        Map map{War::kArea, war_.Theirs(), {}};
        for (const WarGuard& guard : kWarGuards) {
            auto& defender = PlaceOn(map, guard.x, guard.z);
            const auto count = war_.CountOf(guard);
            defender.defense_player_id = guard.id;
            defender.display_number = guard.number;
            defender.defeated = !count.live_count;
            defender.passive_code = guard.passive;
            defender.live_character_count = count.live_count;
            defender.total_character_count = count.total_count;
            defender.name = players.NameOf(guard.account);
        }
        BuildFor(map, kWarGuards[0].id, kWarGuards[0].x, kWarGuards[0].z);
        return map;
    }
    Map Ours() {
        constexpr std::uint32_t kAll = WarGuard::kMembers;  // whom an ally has
        const WarSeason& season = war_.Season();
        Map map{War::kArea, war_.Ours(), {}};
        // The first ally bears the losses that lost counts. min keeps the unsigned subtraction
        // from wrapping: of five members, 2 lost leave 3 and 7 lost leave 0.
        for (const std::uint32_t ally : War::kAllies)
            Stand(map, ally, kAll - std::min(kAll, ally == War::kAllies[0] ? season.lost : 0), kAll);
        for (const auto& [account, soldier] : season.soldiers)
            Stand(map, account, soldier.Defenders(), soldier.Defenders());
        // The first ally was placed first and so stands at exactly this spot. Buildings are
        // objects too; added any earlier, they would take up places in the rows.
        BuildFor(map, War::kAllies[0], kLeft, kFront);
        return map;
    }
    // In rows of three.
    void Stand(Map& map, std::uint32_t account, std::uint32_t living, std::uint32_t all) {
        constexpr std::size_t kInARow = 3;
        // Must be read before PlaceOn adds an object. Number 4 is in column 1 of row 1, so x = -24
        // + 22 = -2, z = 18 - 16 = 2, and it displays 5.
        const std::size_t number = map.objects.size();
        auto& defender = PlaceOn(map, kLeft + 22 * static_cast<float>(number % kInARow),
                                 kFront - 16 * static_cast<float>(number / kInARow));
        defender.defense_player_id = account;
        defender.display_number = static_cast<std::uint32_t>(number) + 1;
        defender.live_character_count = living;
        defender.total_character_count = all;
        defender.name = players.NameOf(account);
    }
    // A tower and a palisade beside him.
    static void BuildFor(Map& map, std::uint32_t defender, float x, float z) {
        constexpr std::uint32_t kPalisade = 990003002;
        // Filled in completely before the wall is placed, as another object may move this one in
        // memory.
        auto& tower = PlaceOn(map, x + 4, z + 3);
        tower.effect_id = War::kWatchtower;
        tower.defense_player_id = defender;
        auto& wall = PlaceOn(map, x - 5, z);
        wall.effect_id = kPalisade;
        wall.scale.x = 9;
        wall.pos_dir.direction = 70;
    }
    // The reference is good until the next object is added to the map.
    static war_mini_map_object_struct& PlaceOn(Map& map, float x, float z) {
        auto& thing = map.objects.emplace_back();
        thing.pos_dir = {x, 0, z, 0};
        thing.scale = {1, 1, 1};
        return thing;
    }

    static constexpr float kLeft = -24, kFront = 18;  // where the first of the players' side stands
    War& war_ = *players.war;
};
TOPIC(WarMaps);

}  // namespace LocalWorld
