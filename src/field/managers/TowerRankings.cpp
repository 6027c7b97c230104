#include <algorithm>

#include "TowerManager.h"
#include "models/login/UserInfoModel.h"
#include "protocol/SenderClient.h"

namespace Norwend::Zoz {

using namespace Network::mission_protocol;
using Sender = Models::SenderClient;
using Option = TowerManager::RankingOption;

const RankingSender<std::uint32_t>& TowerManager::SenderOf(RankingType type) {
    static constexpr RankingSender<std::uint32_t> user{&Sender::C2A_request_tower_user_ranking_range,
                                                       &Sender::C2A_request_tower_user_ranking_select},
        guild{&Sender::C2A_request_tower_guild_ranking_range, &Sender::C2A_request_tower_guild_ranking_select};
    if (type == RankingType::User || type == RankingType::Friend)
        return user;
    if (type == RankingType::Guild)
        return guild;
    ThrowNoRankingType();
}
void TowerManager::RequestRanking(RankingType type, std::uint32_t towerCode, std::uint32_t begin, std::uint32_t end) {
    SenderOf(type).RequestRanking(towerCode, Option::All, begin, end);
}
void TowerManager::RequestRanking(RankingType type, std::uint32_t towerCode, const Ids& ids) {
    SenderOf(type).RequestRanking(towerCode, Option::SpecificId, ids);
}
void TowerManager::RequestOwnRanking(std::uint32_t towerCode) {
    SenderOf(RankingType::User).RequestRanking(towerCode, Option::Own, Ids{Models::UserInfoModel::Get().AccountId});
}

static TowerRankingInventory PlaceOf(const tower_ranking_userdata_struct& row) {
    return {.Rank = row.rank,
            .Name = row.name,
            .Point = row.total_score,
            .ClearFloor = row.clear_floor,
            .TotalTime = row.total_time,
            .GuildName = row.guildinfo.guild_name,
            .AccountId = row.accountid,
            .GuildFlagId = row.guildinfo.flag_id};
}
static TowerRankingInventory PlaceOf(const tower_ranking_guilddata_struct& row) {
    return {.Rank = row.rank,
            .Point = row.total_score,
            .GuildName = row.guildinfo.guild_name,
            .GuildId = row.guildinfo.guild_id,
            .GuildFlagId = row.guildinfo.flag_id};
}
template <class Record>
static std::vector<TowerRankingInventory> PlacesOf(const std::vector<Record>& rows) {
    std::vector<TowerRankingInventory> places;
    for (const auto& row : rows)
        places.push_back(PlaceOf(row));
    std::stable_sort(places.begin(), places.end(), CompareByRank<TowerRankingInventory>);
    return places;
}

void TowerManager::RcvTowerUserRanking(std::uint32_t optionData,
                                       const std::vector<tower_ranking_userdata_struct>& rows) {
    const bool isOwn = Option(optionData) == Option::Own, isFriends = Option(optionData) == Option::SpecificId;
    (isOwn       ? OwnTowerRankingInventoryList
     : isFriends ? FriendTowerRankingInventoryList
                 : AllTowerRankingInventoryList) = PlacesOf(rows);
    (isOwn       ? OnCompleteRcvOwnRankingData
     : isFriends ? OnCompleteRcvFriendRankingData
                 : OnCompleteRcvAllUserRankingData)
        .Raise();
}
void TowerManager::RcvTowerGuildRanking(std::uint32_t /*optionData*/,
                                        const std::vector<tower_ranking_guilddata_struct>& rows) {
    GuildTowerRankingInventoryList = PlacesOf(rows);
    OnCompleteRcvGuildRankingData.Raise();
}
std::uint32_t TowerManager::OwnRank(RankingType type) const {
    return type == RankingType::User && !OwnTowerRankingInventoryList.empty() ? OwnTowerRankingInventoryList[0].Rank
                                                                              : 0;
}

}  // namespace Norwend::Zoz
