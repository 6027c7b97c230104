/*
 * Asks the server for boss rankings and sorts its answers into the lists of DailyBossManager. A
 * request picks a sender by ranking type and carries an option; the daily handlers use the option
 * that comes back to choose the list to fill. PlacesOf turns the rows into places in order of
 * rank. A handler replaces its whole list before it raises the event, so listeners read the new
 * one. Daily and legendary answers fill separate lists but share the events for all players,
 * friends and guilds.
 */
#include <algorithm>

#include "DailyBossManager.h"
#include "models/guild/GuildModel.h"
#include "models/login/UserInfoModel.h"
#include "protocol/SenderClient.h"

namespace Norwend::Zoz {

using namespace Network::mission_protocol;
using Sender = Models::SenderClient;
using Option = DailyBossManager::RankingOption;

// ---- Asking

const RankingSender<std::uint32_t>& DailyBossManager::DailyRankingSender(RankingType type) {
    // Friends are asked for through the same messages as all users. Only the option tells the two
    // apart, and RcvDailyBossUserRanking relies on it.
    static constexpr RankingSender<std::uint32_t> user{&Sender::C2A_request_dailyboss_user_ranking_range,
                                                       &Sender::C2A_request_dailyboss_user_ranking_select},
        guild{&Sender::C2A_request_dailyboss_guild_ranking_range, &Sender::C2A_request_dailyboss_guild_ranking_select};
    if (type == RankingType::User || type == RankingType::Friend)
        return user;
    if (type == RankingType::Guild)
        return guild;
    // RankingType::None has no sender and ends here.
    ThrowNoRankingType();
}
const RankingSender<std::uint32_t>& DailyBossManager::LegendaryRankingSender(RankingType type) {
    // Teams can only be asked for by range; there is no message that selects them by id, hence the
    // nullptr. RankingType::User therefore goes with begin and end, not with Ids.
    static constexpr RankingSender<std::uint32_t> team{&Sender::C2A_request_legendaryboss_team_ranking_range, nullptr},
        friends{&Sender::C2A_request_legendaryboss_user_ranking_range,
                &Sender::C2A_request_legendaryboss_user_ranking_select},
        guild{&Sender::C2A_request_legendaryboss_guild_ranking_range,
              &Sender::C2A_request_legendaryboss_guild_ranking_select};
    if (type == RankingType::User)
        return team;
    if (type == RankingType::Friend)
        return friends;
    if (type == RankingType::Guild)
        return guild;
    ThrowNoRankingType();
}

// Own, not SpecificId, has to be sent although an id is given: with SpecificId the answer would
// land in the friends' list.
void DailyBossManager::RequestOwnDailyRanking(std::uint32_t scheduleKey) {
    DailyRankingSender(RankingType::User)
        .RequestRanking(scheduleKey, Option::Own, Ids{Models::UserInfoModel::Get().AccountId});
}
void DailyBossManager::RequestDailyGuildRanking(std::uint32_t scheduleKey) {
    // A player without a guild sends nothing. The check also guards the access to GuildInfo.
    if (const auto& guild = Models::GuildModel::Get(); guild.IsBelongingGuild())
        DailyRankingSender(RankingType::Guild).RequestRanking(scheduleKey, Option::Own, Ids{guild.GuildInfo->GuildId});
}
void DailyBossManager::RequestDailyRanking(RankingType type, std::uint32_t scheduleKey, std::uint32_t begin,
                                           std::uint32_t end) {
    DailyRankingSender(type).RequestRanking(scheduleKey, Option::All, begin, end);
}
void DailyBossManager::RequestDailyRanking(RankingType type, std::uint32_t scheduleKey, const Ids& ids) {
    DailyRankingSender(type).RequestRanking(scheduleKey, Option::SpecificId, ids);
}
// The answer to a team ranking carries the player's own team apart from the rows, so the shortest
// range, 1 to 1, is enough. The list of all teams is replaced by this answer as well.
void DailyBossManager::RequestOwnLegendaryRanking(std::uint32_t bossCode) {
    RequestLegendaryRanking(RankingType::User, bossCode, 1, 1);
}
void DailyBossManager::RequestLegendaryRanking(RankingType type, std::uint32_t bossCode, std::uint32_t begin,
                                               std::uint32_t end) {
    LegendaryRankingSender(type).RequestRanking(bossCode, Option::All, begin, end);
}
void DailyBossManager::RequestLegendaryRanking(RankingType type, std::uint32_t bossCode, const Ids& ids) {
    LegendaryRankingSender(type).RequestRanking(bossCode, Option::SpecificId, ids);
}

// ---- Answers

template <class Record>
static DailyBossRankingInventory PlaceOf(const Record& row) {
    DailyBossRankingInventory place{.Rank = row.rank,
                                    .DamagePoint = row.damagepoint,
                                    .GuildName = row.guildinfo.guild_name,
                                    .GuildId = row.guildinfo.guild_id,
                                    .GuildFlagId = row.guildinfo.flag_id};
    // Guild rows have no accountid. For them this block is dropped at compile time, and Name stays
    // empty and AccountId 0.
    if constexpr (requires { row.accountid; }) {
        place.Name = row.name;
        place.AccountId = row.accountid;
    }
    return place;
}
static LegendaryBossAllPlayerRankingInventory PlaceOf(const legendaryboss_ranking_teamdata_struct& row) {
    // The values are matched to the fields by position. ClearTime and DamagePoint have the same
    // type, so swapping them in the struct would still compile and mix them up.
    return {row.rank, row.cleartime, row.damagepoint, row.members};
}
// Those of equal rank stay in the order in which they came. Some answers have empty rows, without a rank.
template <class Record>
static auto PlacesOf(const std::vector<Record>& rows, bool hasEmptyRows) {
    // decltype only asks for the type and never evaluates rows[0], so an empty answer is fine and
    // gives an empty list.
    std::vector<decltype(PlaceOf(rows[0]))> places;
    // Rows with ranks 3, 0 and 1 leave two places if hasEmptyRows is set, and three if it isn't.
    for (const auto& row : rows)
        if (row.rank || !hasEmptyRows)
            places.push_back(PlaceOf(row));
    std::stable_sort(places.begin(), places.end(), [](const auto& a, const auto& b) { return CompareByRank(a, b); });
    return places;
}

// The result points into the list. Don't hold it beyond the next answer, which fills the list
// anew.
Ptr<const DailyBossRankingInventory> DailyBossManager::OwnDailyBossRank() const {
    return OwnDailyBossRankingInventoryList.empty() ? nullptr : &OwnDailyBossRankingInventoryList[0];
}
Ptr<const DailyBossRankingInventory> DailyBossManager::OwnDailyBossGuildRank() const {
    const auto& places = OwnDailyBossGuildsRankingInventoryList;
    const auto& guild = Models::GuildModel::Get().GuildInfo;
    // The list may still hold the place of a former guild, so its id is compared with the present
    // one. Without a guild, or after a change of guild, the result is null.
    return guild && !places.empty() && places[0].GuildId == guild->GuildId ? &places[0] : nullptr;
}

void DailyBossManager::RcvDailyBossUserRanking(std::uint32_t option,
                                               const std::vector<dailyboss_ranking_userdata_struct>& rows) {
    // Own and SpecificId have lists of their own; every other option counts as the ranking of all.
    // List and event are chosen by the same test and must stay paired.
    const bool isOwn = Option(option) == Option::Own, isFriends = Option(option) == Option::SpecificId;
    (isOwn       ? OwnDailyBossRankingInventoryList
     : isFriends ? FriendDailyBossRankingInventoryList
                 : AllDailyBossRankingInventoryList) = PlacesOf(rows, false);
    (isOwn       ? OnCompleteRcvOwnDailyRankingData
     : isFriends ? OnCompleteRcvFriendRankingData
                 : OnCompleteRcvAllUserRankingData)
        .Raise();
}
void DailyBossManager::RcvDailyBossGuildRanking(std::uint32_t option,
                                                const std::vector<dailyboss_ranking_guilddata_struct>& rows) {
    // Here All and SpecificId share one list, unlike in the users' ranking.
    if (Option(option) != Option::Own) {
        GuildDailyBossRankingInventoryList = PlacesOf(rows, false);
        return OnCompleteRcvGuildRankingData.Raise();
    }
    OwnDailyBossGuildsRankingInventoryList = PlacesOf(rows, false);
    // An empty answer clears the guild's own place but raises no event.
    if (!rows.empty())
        OnCompleteRcvOwnDailyGuildRankingData.Raise();
}
void DailyBossManager::RcvLegendaryBossAllUserRanking(
    std::uint32_t /*option*/, const legendaryboss_ranking_teamdata_struct& selfData,
    const std::vector<legendaryboss_ranking_teamdata_struct>& rankData) {
    AllLegendaryBossRankingInventoryList = PlacesOf(rankData, true);
    // Rank 0 means that the player's team has no place. The old place is dropped first, so it
    // doesn't outlive such an answer.
    OwnLegendaryBossRankingInventory.reset();
    if (selfData.rank)
        OwnLegendaryBossRankingInventory = PlaceOf(selfData);
    OnCompleteRcvAllUserRankingData.Raise();
}
void DailyBossManager::RcvLegendaryBossFriendRanking(std::uint32_t option,
                                                     const std::vector<legendaryboss_ranking_userdata_struct>& rows) {
    // Answers with another option leave the list as it is and raise nothing.
    if (Option(option) != Option::All && Option(option) != Option::SpecificId)
        return;
    FriendLegendaryBossRankingInventoryList = PlacesOf(rows, true);
    OnCompleteRcvFriendRankingData.Raise();
}
void DailyBossManager::RcvLegendaryBossGuildRanking(std::uint32_t /*option*/,
                                                    const std::vector<legendaryboss_ranking_guilddata_struct>& rows) {
    // Every answer lands in this one list, whatever its option, and rows without a rank are left
    // out.
    GuildLegendaryBossRankingInventoryList = PlacesOf(rows, true);
    OnCompleteRcvGuildRankingData.Raise();
}

}  // namespace Norwend::Zoz
