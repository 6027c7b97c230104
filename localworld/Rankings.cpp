/*
 * Makes lists of places and orders, groups and filters them. PlaceFor leaves the rank at 0 until
 * Ranked has sorted and numbered the list, so Part and RankOf, which read that rank, need a ranked
 * one.
 */
#include "Rankings.h"

#include "engine/Contains.h"
#include "localworld/Levels.h"

namespace LocalWorld {

using Norwend::Network::mission_protocol::guild_display_information_struct;

// Equal points keep their earlier order and still get ranks of their own: 50, 80, 50 become the
// ranks 2, 1, 3.
Ranking Ranked(Ranking places) {
    std::stable_sort(places.begin(), places.end(), [](const auto& a, const auto& b) { return a.points > b.points; });
    std::uint32_t rank = 0;
    for (Place& place : places)
        place.rank = ++rank;
    return places;
}
// Adds up the members' points by guild and leaves out those whose guild_id is 0. The map runs by
// guild id, so with equal sums the lower id ranks first.
Ranking GuildsOf(const Ranking& members) {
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
    return Ranked(places);
}
// Both ends belong to the part, and the ranks stay as they were: 2 to 3 of five gives the places
// ranked 2 and 3.
Ranking Part(Ranking places, std::uint32_t begin, std::uint32_t end) {
    std::erase_if(places, [=](const Place& one) { return one.rank < begin || one.rank > end; });
    return places;
}
Ranking Chosen(Ranking places, const std::vector<std::uint32_t>& ids) {
    std::erase_if(places, [&](const Place& one) { return !Contains(ids, one.id); });
    return places;
}
std::uint32_t RankOf(std::uint32_t id, const Ranking& places) {
    const Ranking own = Chosen(places, {id});
    return own.empty() ? 0 : own.front().rank;
}

guild_display_information_struct GuildShownOf(Players& players, std::uint32_t account) {
    const Guild* guild = players.guilds.Of(account);
    return guild ? guild_display_information_struct{guild->Id(), guild->head.guild_name, guild->setting.flag_id}
                 : guild_display_information_struct();
}
Place PlaceFor(Players& players, std::uint32_t account, std::uint64_t points, std::uint64_t milliseconds) {
    return {0, account, players.NameOf(account), points, milliseconds, GuildShownOf(players, account)};
}
Ranking PlacesOfResidents(Players& players, const std::function<std::uint64_t(const Resident&)>& pointsOf) {
    Ranking places;
    const auto add = [&](const Resident& one) { places.push_back(PlaceFor(players, one.id, pointsOf(one))); };
    std::for_each(std::begin(kResidents), std::end(kResidents), add);
    std::for_each(std::begin(kGuildPeople), std::end(kGuildPeople), add);
    return places;
}
// The id's remainder sets apart people of one level: for 501 it is 4, so six people have 6 *
// (PowerAt(12) - 4).
std::uint32_t PowerOf(const Resident& one, std::uint32_t people) {
    return (PowerAt(one.level) - one.id % 7) * people;
}

}  // namespace LocalWorld
