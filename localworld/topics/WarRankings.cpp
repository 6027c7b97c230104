#include "localworld/Topic.h"
#include "localworld/War.h"
#include "protocol/enum_war_ranking_type.h"
#include "protocol/war_ranking_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// Who has earned most in the war: everybody, a species, guilds, or a player and his friends.
class WarRankings : public Topic {
public:
    explicit WarRankings(Players& players) : Topic(players) {
        On(&DispatcherServer::C2A_request_war_ranking, &WarRankings::OnRanking);
    }

private:
    using Type = enum_war_ranking_type;

    void OnRanking(Player& player, std::uint32_t, std::uint32_t round, std::uint32_t type, std::uint32_t count) {
        const bool areGuilds = type == Type::guild;
        std::vector<war_ranking_struct> rows;
        for (const Place& place : Part(round ? PlacesFor(player, type) : Ranking(), 1, count)) {
            auto& row = rows.emplace_back();
            row = {0,  place.rank,           place.points,           0,
                   "", place.guild.guild_id, place.guild.guild_name, place.guild.flag_id};
            if (areGuilds)
                continue;
            row.species = war_.SpeciesOf(place.id);
            row.account_id = place.id;
            row.account_name = place.name;
        }
        player.sender.A2C_response_war_ranking(rows);
    }
    Ranking PlacesFor(const Player& player, std::uint32_t type) {
        Ranking places = war_.Places();
        if (type == Type::guild)
            return GuildsOf(places);
        std::erase_if(places, [&](const Place& place) { return !IsMeant(player, place.id, type); });
        return Ranked(places);
    }
    bool IsMeant(const Player& player, std::uint32_t account, std::uint32_t type) {
        const auto isOf = [&](std::uint32_t species) { return war_.SpeciesOf(account) == species; };
        return type == Type::human     ? isOf(War::kHumans)
               : type == Type::elf     ? isOf(War::kElves)
               : type == Type::dwarf   ? isOf(War::kDwarves)
               : type == Type::ork     ? isOf(War::kOrks)
               : type == Type::friends ? account == player.id || player.company.IsFriend(account)
                                       : true;
    }

    War& war_ = *players.war;
};
TOPIC(WarRankings);

}  // namespace LocalWorld
