#pragma once
#include <chrono>
#include <functional>
#include <vector>

#include "protocol/area_data_struct.h"

namespace LocalWorld {

class Player;
class Players;

// A monster that the player has fought stays away for a while, and so does one on whom he would stand.
class FoughtMonsters {
public:
    using After = std::function<void(double seconds, std::function<void()> action)>;
    using Monsters = std::vector<Norwend::Network::mission_protocol::blockobject_struct>;
    FoughtMonsters(Players& players, After after) : players_(players), after_(std::move(after)) {}

    void Hide(Norwend::Network::mission_protocol::area_data_struct& area, Player& player);  // as he is about to come
    // Those are there again: whoever leads him to monsters goes by it.
    static void Forget(Player& player, const Monsters& back);

private:
    void BringBack(std::uint32_t id, std::uint32_t visit, const Monsters& hidden, std::chrono::seconds absence);

    Players& players_;
    const After after_;
};

}  // namespace LocalWorld
