#pragma once
#include <map>
#include <optional>
#include <vector>

#include "protocol/vector3_direction_struct.h"

namespace LocalWorld {

class Player;
class Players;

// A place in the field.
struct Spot {
    std::uint32_t area = 101, block = 1;
    Norwend::Network::mission_protocol::vector3_direction_struct position{0, 0, -3, 0};

    bool IsInBlockOf(const Spot& other) const { return area == other.area && block == other.block; }

    template <class Pack>
    void Keep(Pack& pack) {
        pack(area, block, position);
    }
};

// Where players are in the field, or will be once they are back in it.
class Whereabouts {
public:
    struct Place : Spot {
        std::optional<Spot> before{};  // where he was when he was led away
        std::uint32_t visit = 0;       // a new number whenever he leaves a place
        bool isBuilt = false;          // by his client: others see him there
    };

    explicit Whereabouts(Players& players) : players_(players) {}
    Place& Of(const Player& player);
    std::vector<Player*> Built();                           // those whose places are, also if they have gone since
    std::vector<Player*> Neighbours(const Player& player);  // who see him
    // Whoever arrives where another player stands, or is about to, comes beside him, where there is ground.
    void MakeRoom(const Player& player);

private:
    Players& players_;
    std::map<std::uint32_t, Place> places_;  // by player
};

}  // namespace LocalWorld
