#pragma once
#include <algorithm>

#include "Players.h"
#include "Residents.h"

namespace LocalWorld {

// A place in some ranking: a player's, somebody's whom nobody plays, or a guild's.
struct Place {
    std::uint32_t rank = 0, id = 0;
    std::string name{};
    std::uint64_t points = 0, milliseconds = 0;
    std::uint32_t floor = 0;
    Norwend::Network::mission_protocol::guild_display_information_struct guild{};
};
using Ranking = std::vector<Place>;

inline Ranking Ranked(Ranking places) {
    std::stable_sort(places.begin(), places.end(), [](const auto& a, const auto& b) { return a.points > b.points; });
    std::uint32_t rank = 0;
    for (Place& place : places)
        place.rank = ++rank;
    return places;
}

// The players' places among those of the people of this world, whose deeds `of` makes up.
template <class F>
Ranking WithResidents(Players& players, Ranking places, F of) {
    const auto add = [&](const Resident& one) {
        Place& place = places.emplace_back(of(one));
        place.id = one.id;
        place.name = one.name;
    };
    std::for_each(std::begin(kResidents), std::end(kResidents), add);
    std::for_each(std::begin(kGuildPeople), std::end(kGuildPeople), add);
    for (Place& place : places)
        if (const Guild* guild = players.guilds.Of(place.id))
            place.guild = {guild->Id(), guild->head.guild_name, guild->setting.flag_id};
    return Ranked(std::move(places));
}
inline Ranking GuildsOf(const Ranking& members) {
    std::map<std::uint32_t, Place> guilds;
    for (const Place& one : members)
        if (one.guild.guild_id) {
            Place& guild = guilds[one.guild.guild_id];
            guild.guild = one.guild;
            guild.id = one.guild.guild_id;
            guild.points += one.points;
        }
    Ranking places;
    for (const auto& [id, guild] : guilds)
        places.push_back(guild);
    return Ranked(std::move(places));
}

inline Ranking Part(Ranking places, std::uint32_t begin, std::uint32_t end) {
    std::erase_if(places, [=](const Place& one) { return one.rank < begin || one.rank > end; });
    return places;
}
inline Ranking Chosen(Ranking places, const std::vector<std::uint32_t>& ids) {
    std::erase_if(places, [&](const Place& one) { return std::find(ids.begin(), ids.end(), one.id) == ids.end(); });
    return places;
}

}  // namespace LocalWorld
