#pragma once
#include <cstdint>

#include "protocol/characterinformation_struct.h"

namespace LocalWorld {

// Who defends the other side's field in the war: people whom nobody plays, with some teams each.
struct WarGuard {
    static constexpr std::uint32_t kTeams = 2, kMembers = 3;

    std::uint32_t id, number, account;  // the number on the map
    float x, z;
    std::uint32_t direction, passive;  // the latter protects him

    std::uint32_t ObjectId() const { return 7000 + id; }
    std::uint32_t SerialAt(std::uint32_t team, std::uint32_t place) const { return id * 100 + team * 10 + place + 1; }
    Norwend::Network::mission_protocol::characterinformation_struct CharacterAt(std::uint32_t team,
                                                                                std::uint32_t place) const;
    std::uint32_t PowerOf(std::uint32_t team) const;
    std::uint32_t Power() const;  // of all teams
};
inline constexpr WarGuard kWarGuards[] = {{901, 1, 505, 5, -1.5f, 270, 7001}, {902, 2, 507, 24, 20, 200, 7002}};

const WarGuard* FindWarGuard(std::uint32_t objectId);  // null for who is none

}  // namespace LocalWorld
