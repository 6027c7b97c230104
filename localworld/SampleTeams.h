#pragma once
#include <map>

#include "protocol/battleformation_struct.h"

namespace LocalWorld {

// A player's teams.
struct Teams {
    Teams();  // two that can fight, and others with somebody in them
    std::uint32_t active = 1;
    std::vector<Norwend::Network::mission_protocol::battleformation_struct> formations;
    std::map<std::uint32_t, Norwend::Network::mission_protocol::formation_card_struct> cards;  // by team
    std::vector<std::uint64_t> shapes;                                                         // that they may stand in

    template <class Pack>
    void Keep(Pack& pack) {
        pack(active, formations, cards, shapes);
    }
};

std::vector<std::uint64_t> SampleFormations();  // codes of the shapes that every player has at first

}  // namespace LocalWorld
