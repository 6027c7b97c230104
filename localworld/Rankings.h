#pragma once
#include <functional>

#include "localworld/Players.h"
#include "localworld/Residents.h"
#include "protocol/guild_display_information_struct.h"

namespace LocalWorld {

// A player's or a guild's place in any ranking.
struct Place {
    std::uint32_t rank = 0, id = 0;
    std::string name;
    std::uint64_t points = 0, milliseconds = 0;
    Norwend::Network::mission_protocol::guild_display_information_struct guild;
};
using Ranking = std::vector<Place>;

Ranking Ranked(Ranking places);  // the most points first
Ranking Part(Ranking places, std::uint32_t begin, std::uint32_t end);
Ranking GuildsOf(const Ranking& members);
Ranking Chosen(Ranking places, const std::vector<std::uint32_t>& ids);
std::uint32_t RankOf(std::uint32_t id, const Ranking& places);  // 0: none

Place PlaceFor(Players& players, std::uint32_t account, std::uint64_t points, std::uint64_t milliseconds = 0);
// The people of this world whom nobody plays have taken part in everything.
Ranking PlacesOfResidents(Players& players, const std::function<std::uint64_t(const Resident&)>& pointsOf);
constexpr std::uint32_t kTeamOfResident = 6, kPeopleOfResident = 12;
std::uint32_t PowerOf(const Resident& one, std::uint32_t people);  // of so many that travel with him
Norwend::Network::mission_protocol::guild_display_information_struct GuildShownOf(Players& players,
                                                                                  std::uint32_t account);

}  // namespace LocalWorld
