#pragma once
#include <deque>
#include <map>

#include "engine/DateTime.h"
#include "models/Model.h"
#include "protocol/war_ranking_struct.h"

namespace Norwend::Models {

// One ranking of the war, the first place first.
class WarRankingModelInfoList {
public:
    using WarRankingModelInfo = Network::mission_protocol::war_ranking_struct;
    static constexpr float cRequestWaitSeconds = 300;  // how long an answer is good

    std::vector<WarRankingModelInfo> InfoList;

    bool NeedRequestData() const;
    void ListUpdate(const std::vector<WarRankingModelInfo>& ranking);

private:
    DateTime goodUntil_;  // UTC
};

// The rankings of the war: of all players, of each species, of guilds and friends.
class WarRankingModel : public Model<WarRankingModel> {
public:
    static constexpr std::uint32_t cRankingListMax = 100;

    WarRankingModel();

    Event<const WarRankingModelInfoList&> OnCompleteRcvRankingData;  // the selected one is there
    std::uint32_t SelectedRankingType = 0;                           // enum_war_ranking_type
    int SelectedRankingSpecies = 0;                                  // of the war menu: WarModel::Species

    void RequestRanking() { RequestRanking(SelectedRankingType); }
    void RequestRanking(std::uint32_t type);
    bool IsOfLastRound() const { return round_ == LastRound(); }
    const WarRankingModelInfoList& GetRanking() { return rankingDic_[SelectedRankingType]; }
    bool IsAggregating() const { return rankingDic_.empty(); }  // nobody has asked for any

    void Reset() override { rankingDic_.clear(); }
    bool IsResetOnDelete() const override { return false; }

private:
    static std::uint32_t LastRound();
    void OnRecvResponseWarRanking(const std::vector<Network::mission_protocol::war_ranking_struct>& ranking);

    struct Asked {
        std::uint32_t type, round;
    };
    std::map<std::uint32_t, WarRankingModelInfoList> rankingDic_;  // by type
    std::uint32_t round_ = 0;                                      // after which they are so
    std::deque<Asked> asked_;                                      // answers don't tell it, but keep their order
};

}  // namespace Norwend::Models
