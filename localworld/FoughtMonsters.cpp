#include "FoughtMonsters.h"

#include <algorithm>
#include <cmath>

#include "localworld/Players.h"
#include "protocol/enum_baseobject_type.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

static constexpr std::chrono::seconds kAbsence{20};

static bool IsNear(const blockobject_struct& one, const Spot& here) {
    constexpr float kNear = 5;
    const auto& there = one.baseinformatin.position.position;
    return std::hypot(there.x - here.position.x, there.z - here.position.z) < kNear;
}
static bool IsAway(const Player& player, const blockobject_struct& one) {
    const auto fought = player.fought.find(one.baseinformatin.objectid);
    return fought != player.fought.end() && SteadyClock::now() < fought->second + kAbsence;
}

void FoughtMonsters::Forget(Player& player, const Monsters& back) {
    for (const auto& one : back)
        player.fought.erase(one.baseinformatin.objectid);
}

void FoughtMonsters::Hide(area_data_struct& area, Player& player) {
    const auto& here = players_.whereabouts.Of(player);
    Monsters hidden;
    for (auto& block : area.blocks) {
        std::erase_if(block.blockobjects, [&](const blockobject_struct& one) {
            const bool isHere = block.blockid == here.block;
            const bool isGone =
                (one.baseinformatin.type == enum_baseobject_type::monstercharacter && isHere && IsNear(one, here)) ||
                IsAway(player, one);
            if (isGone && isHere)
                hidden.push_back(one);
            return isGone;
        });
        Forget(player, block.blockobjects);
    }
    for (const blockobject_struct& one : hidden)
        if (IsNear(one, here)) {
            auto& fought = player.fought[one.baseinformatin.objectid];
            fought = std::max(fought, SteadyClock::now());
        }
    if (!hidden.empty())
        BringBack(player.id, here.visit, hidden, kAbsence);
}

// While he is still there, and has made room for them.
void FoughtMonsters::BringBack(std::uint32_t id, std::uint32_t visit, const Monsters& hidden,
                               std::chrono::seconds absence) {
    after_(static_cast<double>(absence.count()), [=, this] {
        for (Player* player : players_.InField()) {
            const auto& here = players_.whereabouts.Of(*player);
            if (player->id != id || here.visit != visit)
                continue;
            Monsters back, waiting;
            for (const auto& one : hidden)
                (IsNear(one, here) || IsAway(*player, one) ? waiting : back).push_back(one);
            Forget(*player, back);
            if (!back.empty())
                player->sender.A2C_block_pop_object(back);
            if (!waiting.empty())
                BringBack(id, visit, waiting, std::chrono::seconds(5));
        }
    });
}

}  // namespace LocalWorld
