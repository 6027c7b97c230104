/*
 * Holds one place for each player id and works out from it who sees whom and where a newcomer can
 * stand. Neighbours and MakeRoom reach places through Of, which puts a player at his home when he
 * is first asked for, so nobody has to be entered beforehand.
 */
#include "Whereabouts.h"

#include <algorithm>
#include <cmath>

#include "localworld/Ground.h"
#include "localworld/Players.h"

namespace LocalWorld {

using Norwend::Network::mission_protocol::vector3_direction_struct;

Whereabouts::Place& Whereabouts::Of(const Player& player) {
    return places_.try_emplace(player.id, Place{player.home}).first->second;
}

std::vector<Player*> Whereabouts::Built() {
    std::vector<Player*> built;
    for (const auto& [id, place] : places_)
        if (place.isBuilt)
            built.push_back(&players_.Find(id));
    return built;
}

std::vector<Player*> Whereabouts::Neighbours(const Player& player) {
    const Place& here = Of(player);
    std::vector<Player*> neighbours = players_.InField();
    // Of may add a place in here, which leaves `here` valid, as a map never moves its nodes.
    std::erase_if(neighbours, [&](const Player* other) {
        const Place& there = Of(*other);
        return other == &player || !there.isBuilt || !there.IsInBlockOf(here) || other->channel != player.channel;
    });
    return neighbours;
}

void Whereabouts::MakeRoom(const Player& player) {
    constexpr float kStep = 1.4f, kBody = 0.8f;
    constexpr int kMost = 40;  // places that are looked at
    Place& place = Of(player);
    const vector3_direction_struct wanted = place.position;
    const float angle = static_cast<float>(wanted.direction) / 57.2958f;
    const auto isTaken = [&](const Player* other) {
        const Place& there = Of(*other);
        return other != &player && other->channel == player.channel && there.IsInBlockOf(place) &&
               std::hypot(there.position.x - place.position.x, there.position.z - place.position.z) < kBody;
    };
    const auto others = players_.InField();
    for (int turn = 1; turn <= kMost && std::ranges::any_of(others, isTaken); ++turn) {
        // Tries both sides in turn: 1.4, -1.4, 2.8, -2.8 and so on up to -28 at turn 40. A step
        // without ground leaves the position as it was, so isTaken, which reads `place` anew,
        // still holds and the search goes on.
        const float aside = kStep * static_cast<float>(turn % 2 ? (turn + 1) / 2 : -turn / 2);
        const float x = wanted.x + aside * std::cos(angle), z = wanted.z - aside * std::sin(angle);
        if (Ground::CarriesPlayers(place.area, place.block, x, z))
            place.position = {x, Ground::HeightAt(place.area, place.block, x, z, wanted.y), z, wanted.direction};
    }
}

}  // namespace LocalWorld
