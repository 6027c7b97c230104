/*
 * Walks an unplayed character about and shows his fights to the players who can see his place.
 * Begin starts Walk, which takes a step and books itself again through after_ until End. The
 * booked actions hold `this`, so the Stroller must outlive them.
 */
#include "Stroller.h"

#include <utility>

#include "localworld/FieldPeople.h"
#include "localworld/Players.h"
#include "localworld/Residents.h"
#include "protocol/battle_playerinformation_struct.h"
#include "protocol/block_move_struct.h"
#include "protocol/blockobject_change_state_struct.h"
#include "protocol/enum_autopilot_mode.h"
#include "protocol/enum_blockobjectstate_type.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

static constexpr std::uint32_t kObject = 1'000'000 + kStroller.id, kMonster = 11;

// Tells of the place alone, whether or not he is there just now; IsSeenBy asks for both.
bool Stroller::SeesPlace(const Player& player) const {
    return players_.whereabouts.Of(player).IsInBlockOf(place_) && player.channel == 1 &&
           !players_.IsTravelling(kStroller.id);
}
void Stroller::TellAll(const std::function<void(Player&)>& tell) const {
    for (Player* player : players_.InField())
        if (players_.whereabouts.Of(*player).isBuilt && SeesPlace(*player))
            tell(*player);
}
field_another_playerinformation_struct Stroller::Describe() const {
    auto one = ResidentAt(players_, kStroller, place_);
    one.displayinfo.pilotmode = enum_autopilot_mode::material;
    return one;
}

void Stroller::Begin() {
    // A second call must not start a second chain of walks, or he would step twice as often.
    if (!std::exchange(hasBegun_, true))
        Walk();
}
void Stroller::Walk() {
    constexpr double kSeconds = 5;
    constexpr int kWays = 6, kGone = 4;  // of as many times, he is gone at the fifth
    static constexpr vector3_direction_struct kEnds[] = {{9.2f, 1, 1.4f, 0}, {14.5f, 1, 1.6f, 0}};
    if (hasEnded_)
        return;
    // The step isn't used up: ways_ stays, and he goes on where he was once the fight is over.
    if (isFighting_)
        return after_(kSeconds, [this] { Walk(); });
    // Ways 0 to 3 lead to the ends 0, 1, 0, 1; at 4 he vanishes, and at 5 he appears again at end
    // 1, where place_ has stayed.
    const int way = ways_++ % kWays;
    if (way == kGone) {
        isThere_ = false;
        TellAll([](Player& player) { player.sender.A2C_block_remove_object(kObject); });
    } else if (!std::exchange(isThere_, true)) {
        TellAll([this](Player& player) { player.sender.A2C_area_pop_player({Describe()}); });
    } else {
        const auto from = place_.position, to = kEnds[way % 2];
        // Set before anybody is told, so that whoever gets Describe during the walk sees him at
        // its goal.
        place_.position = to;
        const block_move_struct move{kObject, Now() + 3000, {{from.x, from.y, from.z}, {to.x, to.y, to.z}}};
        TellAll([&](Player& player) { player.sender.A2C_block_move_notfiy({move}); });
    }
    after_(kSeconds, [this] { Walk(); });
}
void Stroller::End() {
    // A walk that is already booked still runs, but sees this and books no other.
    hasEnded_ = true;
    isThere_ = false;
    TellAll([](Player& player) { player.sender.A2C_block_remove_object(kObject); });
}
static battle_playerinformation_struct Fighter() {
    battle_playerinformation_struct fighter;
    fighter.objectid = kObject;
    fighter.playername = kStroller.name;
    return fighter;
}
void Stroller::TellOfFight(Player& player) const {
    // Checked here too, because it is also called for a single player, outside of TellAll.
    if (!isFighting_ || !SeesPlace(player))
        return;
    player.sender.A2C_notify_battle_start(kMonster, {Fighter()}, 1, 1);
    player.sender.A2C_blockobject_change_state({{kObject, enum_blockobjectstate_type::battle, kMonster}});
}
void Stroller::Fight(double seconds) {
    isFighting_ = true;
    players_.fray = {place_.area, place_.block, kMonster};
    TellAll([this](Player& player) { TellOfFight(player); });
    // Undoes what was set above and names the same monster as the start did, so that the players'
    // battle is closed.
    after_(seconds, [this] {
        isFighting_ = false;
        players_.fray.reset();
        TellAll([](Player& player) {
            player.sender.A2C_notify_battle_end(kMonster, {Fighter()}, 0, 0);
            player.sender.A2C_blockobject_change_state({{kObject, enum_blockobjectstate_type::normal, 0}});
        });
    });
}

}  // namespace LocalWorld
