#pragma once
#include <map>
#include <vector>

#include "protocol/field_another_playerinformation_struct.h"

namespace LocalWorld {

class Player;
class Players;

// Whom nobody plays, and who travel with a player: everybody sees them beside him.
class Fellows {
public:
    explicit Fellows(Players& players) : players_(players) {}

    std::vector<Norwend::Network::mission_protocol::field_another_playerinformation_struct> Of(const Player& player);
    void Await(Player& player);                           // he has just come: they come, too, or stay where they were
    void Follow(const Player& player);                    // to where he is now
    void Regroup(const std::vector<Player*>& everybody);  // some of whose parties may have changed
    void Vanish(const Player& player, Player& forWhom);   // with him

private:
    void Part(const Player& player);
    void Join(const Player& player);

    Players& players_;
    std::map<std::uint32_t, std::vector<std::uint32_t>> seen_;  // beside him, by player
};

}  // namespace LocalWorld
