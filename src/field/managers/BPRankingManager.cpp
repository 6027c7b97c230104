/*
 * Asks the server for battle power rankings and turns the answers into sorted lists, each
 * announced by an event. Requests pick their sender functions by category. The answers for users,
 * teams and totals share one handler, which files the rows by ranking type; a new answer replaces
 * the list of its type whatever its category, and AnsweredCategory tells which category came last.
 * Rankings for a base character have a handler and a list of their own.
 */
#include "BPRankingManager.h"

#include <algorithm>

#include "models/UITextAnalysis.h"
#include "models/login/UserInfoModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"

namespace Norwend::Zoz {

using namespace Network::mission_protocol;
using Models::SenderClient;

BPRankingManager::BPRankingManager() {
    using Server = Models::DispatcherClient;
    // The handler's arguments do not name the category, so each message is bound to its own
    // instance of the template.
    On(&Server::A2C_response_battle_power_user_ranking,
       &BPRankingManager::RcvBpUserRanking<RankingCategory::Character>);
    On(&Server::A2C_response_battle_power_team_ranking, &BPRankingManager::RcvBpUserRanking<RankingCategory::Team>);
    On(&Server::A2C_response_battle_power_total_ranking, &BPRankingManager::RcvBpUserRanking<RankingCategory::Total>);
    On(&Server::A2C_response_battle_power_character_ranking, &BPRankingManager::RecvBpCharacterRanking);
}

// ---- Asking

const RankingSender<>& BPRankingManager::SenderOf(RankingCategory category) {
    // Static because SenderOf returns a reference. Each pair holds the range request first, then
    // the one for chosen ids.
    static constexpr RankingSender<> character{&SenderClient::C2A_request_battle_power_user_ranking_range,
                                               &SenderClient::C2A_request_battle_power_user_ranking_select},
        team{&SenderClient::C2A_request_battle_power_team_ranking_range,
             &SenderClient::C2A_request_battle_power_team_ranking_select},
        total{&SenderClient::C2A_request_battle_power_total_ranking_range,
              &SenderClient::C2A_request_battle_power_total_ranking_select};
    switch (category) {
        case RankingCategory::Character:
            return character;
        case RankingCategory::Team:
            return team;
        case RankingCategory::Total:
            return total;
        default:
            ThrowNoRankingType();
    }
}
void BPRankingManager::RequestRanking(RankingCategory category, RankingType type, std::uint32_t begin,
                                      std::uint32_t end) {
    SenderOf(category).RequestRanking(type, begin, end);
}
void BPRankingManager::RequestRanking(RankingCategory category, RankingType type, const Ids& ids) {
    SenderOf(category).RequestRanking(type, ids);
}
void BPRankingManager::RequestOwnRanking(RankingCategory category) {
    // The own place is asked for as a selection with a single id, the player's account.
    RequestRanking(category, RankingType::Own, Ids{Models::UserInfoModel::Get().AccountId});
}
void BPRankingManager::RequestCharacterRanking(std::uint64_t baseCharacterCode) {
    Send([&](SenderClient& sender) {
        // The message carries 32 bits, so only the lower half of the code is sent.
        sender.C2A_request_battle_power_character_ranking(0, static_cast<std::uint32_t>(baseCharacterCode));
    });
}

// ---- Answers

template <class Record>
static BPRankingInventory PlaceOf(const Record& row) {
    // Fills what both kinds of row have under the same names; each handler adds the rest.
    return {.Rank = row.rank,
            .Name = row.accountname,
            .Bp = row.battlepower,
            .GuildName = row.guildinfo.guild_name,
            .GuildId = row.guildinfo.guild_id,
            .GuildFlagId = row.guildinfo.flag_id};
}
static void SortByRank(BPRankingManager::Ranking& places) {
    // Stable, so that rows of equal rank keep the order in which they came.
    std::stable_sort(places.begin(), places.end(), CompareByRank<BPRankingInventory>);
}
// 1, 2, 2, 4
static void RankByPower(BPRankingManager::Ranking& places) {
    std::stable_sort(places.begin(), places.end(), [](const auto& a, const auto& b) { return a.Bp > b.Bp; });
    // Needs the sort above, as only neighbours are compared. Powers of 900, 700, 700 and 500 get
    // 1, 2, 2 and 4: the third copies the rank before it, the fourth takes its position.
    for (std::size_t i = 0; i < places.size(); ++i)
        places[i].Rank = i && places[i].Bp == places[i - 1].Bp ? places[i - 1].Rank : static_cast<std::uint32_t>(i + 1);
}

Ptr<const BPRankingInventory> BPRankingManager::OwnRank() const {
    // Null until an own ranking with a row has come. The pointer leads into the list, so do not
    // keep it beyond the next own answer.
    return OwnBPRankingInventoryList.empty() ? nullptr : &OwnBPRankingInventoryList[0];
}

template <BPRankingManager::RankingCategory category>
void BPRankingManager::RcvBpUserRanking(std::uint32_t option, const std::vector<battle_power_ranking_struct>& rows) {
    // Set before any event is raised, so that listeners can already read it.
    AnsweredCategory = category;
    Ranking places;
    for (const auto& row : rows) {
        auto& place = places.emplace_back(PlaceOf(row));
        place.AccountId = row.accountid;
        place.CharacterName = UITextAnalysis::Analysis(row.charactername);
        place.Serial = row.characterserial;
    }
    SortByRank(places);
    // The list is filled before its event, as listeners will read it. The rows are moved out, so
    // this may run only once per answer.
    const auto show = [&](Ranking& list, const Event<>& event) {
        list = std::move(places);
        event.Raise();
    };
    switch (RankingType(option)) {
        case RankingType::Guild:
            // Ranks sent by the server are overwritten with places within this answer: 7, 40 and
            // 112 become 1, 2 and 3 if the powers fall in that order.
            RankByPower(places);
            return show(GuildBPRankingInventoryList, OnCompleteRcvGuildRankingData);
        case RankingType::Friend:
            RankByPower(places);
            return show(FriendBPRankingInventoryList, OnCompleteRcvFriendRankingData);
        case RankingType::Own:
            // Keeps the server's rank; counted within the answer, a single row would always be
            // first.
            return show(OwnBPRankingInventoryList, OnCompleteRcvOwnRankingData);
        // Every other option value ends up here, including ones that the enum does not know.
        default:
            return show(AllBPRankingInventoryList, OnCompleteRcvAllUserRankingData);
    }
}

// Neighbours of equal power share the first one's rank.
void BPRankingManager::RecvBpCharacterRanking(std::uint32_t /*option*/, std::uint32_t baseCode,
                                              const std::vector<battlepower_characterbase_ranking_struct>& rows) {
    Ranking places;
    for (const auto& row : rows) {
        auto place = PlaceOf(row);
        place.CharacterName = UITextAnalysis::Analysis(row.characterdata.name);
        place.BpCharacterData = row.characterdata;
        // Compares in order of arrival, before the sort. The previous rank may itself be a shared
        // one, so three equal rows in a run all get the first one's rank.
        if (!places.empty() && places.back().Bp == place.Bp)
            place.Rank = places.back().Rank;
        places.push_back(std::move(place));
    }
    SortByRank(places);
    CharacterBPRankingInventoryList = std::move(places);
    // The base code tells listeners which character the list now belongs to, as each answer
    // replaces the one before.
    OnCompleteRcvCharacterRankingData.Raise(baseCode);
}

}  // namespace Norwend::Zoz
