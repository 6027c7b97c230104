/*
 * Serves war rankings by type for the last finished round, from memory while they are fresh and
 * from the server otherwise. RequestRanking notes each request that went out in asked_, and the
 * answer handler takes the notes off in the same order to learn which type and round an answer
 * belongs to.
 */
#include "WarRankingModel.h"

#include <algorithm>

#include "core/GameTime.h"
#include "models/war/WarModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"

namespace Norwend::Models {

bool WarRankingModelInfoList::NeedRequestData() const {
    return goodUntil_ < GameTime::DateTimeNowUtc();
}
void WarRankingModelInfoList::ListUpdate(const std::vector<WarRankingModelInfo>& ranking) {
    InfoList = ranking;
    // Stable, so entries that share a rank keep the order in which they came.
    std::stable_sort(InfoList.begin(), InfoList.end(),
                     [](const auto& a, const auto& b) { return a.ranking < b.ranking; });
    if (!InfoList.empty())  // else it is still being counted
        goodUntil_ = GameTime::DateTimeNowUtc().AddSeconds(cRequestWaitSeconds);
}

WarRankingModel::WarRankingModel() {
    On(&DispatcherClient::A2C_response_war_ranking, &WarRankingModel::OnRecvResponseWarRanking);
}

std::uint32_t WarRankingModel::LastRound() {
    const std::uint32_t round = WarModel::Get().Round;
    // Round 5 gives 4; rounds 1 and 0 both give 0, where a plain subtraction would wrap.
    return round ? round - 1 : 0;
}
void WarRankingModel::RequestRanking(std::uint32_t type) {
    SelectedRankingType = type;
    if (!IsOfLastRound())
        rankingDic_.clear();
    round_ = LastRound();
    const auto& ranking = rankingDic_[type];
    if (!ranking.NeedRequestData()) {
        OnCompleteRcvRankingData.Raise(ranking);
        return;
    }
    if (!IsAwaitingAnswer())
        asked_.clear();  // what a lost connection has left
    if (Ask([&](SenderClient& sender) {
            sender.C2A_request_war_ranking(WarModel::Get().WarCode, round_, type, cRankingListMax);
        }))
        asked_.push_back({type, round_});
}

void WarRankingModel::OnRecvResponseWarRanking(
    const std::vector<Network::mission_protocol::war_ranking_struct>& ranking) {
    Answered();
    if (asked_.empty())
        return;
    const auto [type, round] = asked_.front();
    // Taken off even if the answer is then dropped, or later answers would be matched with the
    // wrong request.
    asked_.pop_front();
    if (round != round_)
        return;  // another one has ended meanwhile
    rankingDic_[type].ListUpdate(ranking);
    if (type == SelectedRankingType)
        OnCompleteRcvRankingData.Raise(rankingDic_[type]);
}

}  // namespace Norwend::Models
