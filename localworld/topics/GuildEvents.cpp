/*
 * Ranks guilds by their points and tells players the standings, pays season rewards by place, and
 * reports how much a guild's members have given in a challenge. Ranking builds its list afresh
 * from players.guilds at each call, and both the answers and PayForPlace read from it. Payment has
 * two ways in: OnLogin, which compares the end of season kept in the player's flags with the
 * present one and ranks by LastPointsOf, and PayNow, which ranks by the points of the moment.
 */
#include <algorithm>
#include <utility>

#include "localworld/GuildChallenges.h"
#include "localworld/OwnFlags.h"
#include "localworld/Rewards.h"
#include "localworld/Topic.h"
#include "localworld/WorldTables.h"
#include "masterdata/GuildChallengeItemData.h"
#include "masterdata/GuildMissionConditionRankIn.h"
#include "masterdata/GuildMissionData.h"
#include "masterdata/GuildMissionSeasonRewardData.h"
#include "masterdata/ItemCountData.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/NorwendDatabase2.h"
#include "protocol/event_guild_ranking_struct.h"
#include "protocol/event_ranking_information_struct.h"
#include "protocol/event_ranking_list_struct.h"
#include "protocol/guildchallenge_eventinformation_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// What guilds do for a season: missions, whose points are all that a guild earns meanwhile, and a challenge, for which
// counts what its members have given to each other.
class GuildEvents : public Topic {
public:
    explicit GuildEvents(Players& players) : Topic(players, "guildevents") {
        On(&DispatcherServer::C2A_request_event_ranking, &GuildEvents::OnRanking);
        On(&DispatcherServer::C2A_request_event_ranking_list, &GuildEvents::OnStandings);
        On(&DispatcherServer::C2A_request_guildchallenge_information, &GuildEvents::OnChallenge);
        players.OnLogin.Add(this, &GuildEvents::OnLogin);
        LineForAll("end", "everybody gets what a season's missions give for the place of his guild",
                   &GuildEvents::PayNow);
    }

private:
    using Points = std::uint32_t (Guilds::*)(const Guild& guild);
    // The caller picks the points by a pointer to a method of Guilds, so that the same steps rank
    // by PointsOf and by LastPointsOf.
    std::vector<event_ranking_struct> Ranking(Points pointsOf = &Guilds::PointsOf) {
        std::vector<event_ranking_struct> ranking;
        for (const auto& [id, guild] : players.guilds.All())
            ranking.push_back({0, id, guild.head.guild_name, static_cast<std::uint32_t>(guild.setting.flag_id),
                               (players.guilds.*pointsOf)(guild)});
        // Guilds with equal points keep their order but get different ranks: 50, 80 and 80 points
        // become ranks 3, 1 and 2.
        std::ranges::stable_sort(ranking, std::greater(), &event_ranking_struct::point);
        for (std::uint32_t rank = 0; auto& row : ranking)
            row.rank = ++rank;
        return ranking;
    }
    void OnRanking(Player& player, std::uint32_t season) {
        constexpr std::uint32_t kNeighbours = 2;
        event_ranking_information_struct told{.event_id = season, .world_ranking = Ranking()};
        std::vector<event_guild_ranking_struct> members;
        if (Guild* guild = players.guilds.Of(player.id)) {
            for (const auto& row : told.world_ranking)
                if (row.guild_id == guild->Id())
                    told.rank = row.rank;
            // Compares sums because the ranks are unsigned, and 1 - 2 would wrap around. Rank 1 is
            // shown with ranks 1 to 3, rank 5 with 3 to 7.
            for (const auto& row : told.world_ranking)
                if (row.rank + kNeighbours >= told.rank && row.rank <= told.rank + kNeighbours)
                    told.guild_ranking.push_back(row);
            told.total_point = players.guilds.PointsOf(*guild);
            for (const auto& member : guild->members)
                members.push_back(
                    {member.account_id, players.NameOf(member.account_id), players.guilds.PointsOf(member)});
            std::ranges::stable_sort(members, std::greater(), &event_guild_ranking_struct::score);
        }
        player.sender.A2C_response_event_ranking(told, members);
    }
    void OnStandings(Player& player) {
        std::vector<event_ranking_list_struct> standings;
        Guild* guild = players.guilds.Of(player.id);
        for (const auto& [id, mission] : WorldTables().GuildMissionSeasonTable)
            for (const auto& row : Ranking())
                if (guild && row.guild_id == guild->Id())
                    standings.push_back({id, row.point, row.rank, players.guilds.PointsOf(*guild->Find(player.id))});
        player.sender.A2C_response_event_ranking_list(standings);
    }

    // Whoever was here in a season has his share in the present box once he comes after its end.
    void OnLogin(Player& player) {
        const auto end = static_cast<std::int64_t>(EndOfSeason());
        // Stores the new end before anything is paid, so that another login in the same season
        // finds both equal and pays nothing. A stored 0 pays nothing either, as it names no
        // season.
        const std::int64_t before = std::exchange(player.belongings.flags[OwnFlags::kGuildSeason][0], end);
        if (before && before != end)
            PayForPlace(player, Ranking(&Guilds::LastPointsOf));
    }
    void PayNow(Player& player) { PayForPlace(player, Ranking()); }
    void PayForPlace(Player& player, const std::vector<event_ranking_struct>& ranking) {
        const Guild* guild = players.guilds.Of(player.id);
        // Without a guild this looks for id 0, and he gets nothing as long as no guild has that
        // id.
        const auto place = std::ranges::find(ranking, guild ? guild->Id() : 0, &event_ranking_struct::guild_id);
        if (place == ranking.end())
            return;
        for (const auto& [season, mission] : WorldTables().GuildMissionSeasonTable)
            for (const auto& row : WorldTables().GuildMissionSeasonRewardTable.Find(mission->rewardCodeGuild)) {
                // upper is the smaller number: with upper 2 and lower 5, places 2 to 5 are paid. A
                // row without a condition pays nobody.
                if (!row.condition || place->rank < row.condition->upper || place->rank > row.condition->lower)
                    continue;
                StackItems rewards;
                for (const auto& item : row.items)
                    AddTo(rewards, item.code, item.count);
                // Each row that fits makes a present of its own, so two fitting rows send two.
                SendPresents(player, rewards, "For your guild's place: " + mission->name.Str());
            }
    }

    void OnChallenge(Player& player, std::uint32_t event) {
        guildchallenge_eventinformation_struct told{.event_code = event};
        if (Guild* guild = players.guilds.Of(player.id)) {
            // A later member must have given more to take the top, so the first of equals keeps
            // it. If nobody has given anything, topaccountid stays at its default.
            std::uint32_t given = 0, most = 0;
            for (const auto& member : guild->members) {
                given += member.request_contribute;
                if (member.request_contribute > most) {
                    most = member.request_contribute;
                    told.topaccountid = member.account_id;
                }
            }
            told.self.contribution = guild->Find(player.id)->request_contribute;
            // given is the sum over the whole guild, whatever the item, so each item of the event
            // shows the same number.
            for (const auto& item : WorldTables2().GuildChallengeItemTable.Find(event))
                told.items.push_back({item.itemCode, given});
            told.rewardstep = ChallengeStepOf(*guild, event);
            SendChallengeRewards(players, *guild);  // he may have come to the guild after a step
        }
        player.sender.A2C_response_guildchallenge_information({told});
    }
};
TOPIC(GuildEvents);

}  // namespace LocalWorld
