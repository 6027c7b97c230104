/*
 * Shows the residents who accompany a player to those around him and lets them walk beside him.
 * `seen_` holds, for each player, the fellows that are on show, in the order of their places.
 * Regroup compares it with who should be here and updates it through Part and Join; the other
 * methods work from it.
 */
#include "Fellows.h"

#include <cmath>
#include <utility>

#include "engine/Contains.h"
#include "localworld/FieldPeople.h"
#include "localworld/Ground.h"
#include "localworld/Players.h"
#include "localworld/Residents.h"
#include "localworld/SmallTalk.h"
#include "protocol/blockobject_position_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// To his right and left, and a little behind him, so that he sees where he goes.
static Spot Beside(Spot spot, std::size_t turn) {
    constexpr float kAside = 1.3f, kBehind = 1.1f;
    auto& at = spot.position;
    const float angle = static_cast<float>(at.direction) / 57.2958f;
    // Even turns go to the right, odd ones to the left, and each pair stands further back: 0 and 1
    // are 1.1 behind him, 2 and 3 are 2.2.
    const float right = turn % 2 ? -kAside : kAside, back = kBehind * static_cast<float>(1 + turn / 2);
    at.x += right * std::cos(angle) - back * std::sin(angle);
    at.z -= right * std::sin(angle) + back * std::cos(angle);
    // Comes after x and z have changed, as the ground there may be higher or lower than under the
    // player.
    at.y = Ground::HeightAt(spot.area, spot.block, at.x, at.z, at.y);
    return spot;
}

std::vector<field_another_playerinformation_struct> Fellows::Of(const Player& player) {
    std::vector<field_another_playerinformation_struct> all;
    // The number of those already in the list is the turn. Follow counts the same way over the
    // same list, so a fellow keeps his side. Whoever is in `seen_` must be a resident, as the
    // result is dereferenced.
    for (const std::uint32_t fellow : seen_[player.id])
        all.push_back(ResidentAt(players_, *FindResident(fellow), Beside(players_.whereabouts.Of(player), all.size())));
    return all;
}

void Fellows::Await(Player& player) {
    // With nobody on show, the next Regroup joins those who may be here as if they were new. If
    // none may, the first fellow says so, but only when some were on show before.
    const auto before = std::exchange(seen_[player.id], {});
    if (!before.empty() && !player.fellows.empty() && player.FellowsHere().empty())
        SayToFellow(players_, player, player.fellows.front(), "I'd rather wait outside. Take care!");
}

void Fellows::Follow(const Player& player) {
    std::vector<blockobject_position_struct> steps;
    for (const std::uint32_t fellow : seen_[player.id])
        steps.push_back({Player::ObjectIdOf(fellow), Beside(players_.whereabouts.Of(player), steps.size()).position});
    if (!steps.empty())
        for (Player* one : players_.Around(player))
            one->sender.A2C_block_update_position(steps);
}

void Fellows::Regroup(const std::vector<Player*>& everybody) {
    std::vector<const Player*> changed;
    for (const Player* player : everybody)
        if (seen_[player->id] != player->FellowsHere())
            changed.push_back(player);
    // A fellow has the same object id with whomever he goes. If he joined the new player first,
    // parting from the old one would remove him again.
    for (const Player* player : changed)  // all of them first: some may go on with another player
        Part(*player);
    for (const Player* player : changed)
        Join(*player);
}
void Fellows::Part(const Player& player) {
    for (const std::uint32_t fellow : seen_[player.id])
        if (!Contains(player.fellows, fellow))
            for (Player* one : players_.Around(player))
                one->sender.A2C_block_remove_object(Player::ObjectIdOf(fellow));
}
void Fellows::Join(const Player& player) {
    // Has to come first: Of and Follow both read this list.
    seen_[player.id] = player.FellowsHere();
    for (Player* one : players_.Around(player))
        one->sender.A2C_area_pop_player(Of(player));
    Follow(player);  // whoever was in sight already comes over
}

void Fellows::Vanish(const Player& player, Player& forWhom) {
    // For one viewer only: `seen_` stays, since the fellows are still there for others.
    for (const std::uint32_t fellow : seen_[player.id])
        forWhom.sender.A2C_block_remove_object(Player::ObjectIdOf(fellow));
}

}  // namespace LocalWorld
