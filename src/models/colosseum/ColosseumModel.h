#pragma once
#include <map>
#include <optional>

#include "models/Model.h"
#include "protocol/colosseum_history_struct.h"
#include "protocol/colosseum_player_rank_all_information_struct.h"
#include "protocol/new_colosseum_season_struct.h"

namespace Norwend::Models {

// How the player stands in the colosseum and its duels, and the battles that were recorded. Kinds of battles are those
// of enum_colosseum_type.
class ColosseumModel : public Model<ColosseumModel> {
public:
    using Season = Network::mission_protocol::new_colosseum_season_struct;
    using Battle = Network::mission_protocol::colosseum_history_struct;
    using Player = Network::mission_protocol::field_self_playerinformation_struct;

    ColosseumModel();

    Network::mission_protocol::colosseum_player_rank_all_information_struct rankInfo;  // of all time
    std::vector<Battle> colosseumHistoryList;                                          // the latest first
    std::vector<std::uint32_t> colosseumReplayFavorite;  // ids of battles that the player likes
    std::vector<Battle> DebugSearchReplayList;
    Event<> OnRecvDebugSearchHistories;

    // ---- The seasons that run now, one of a kind at most
    void RefreshSeason() { seasons_.clear(); }
    void SetRankInfo(const Season& season);
    Ptr<const Season> GetRankInfo(std::uint32_t kind) const;  // null without one
    // 0 without one.
    std::uint32_t GetScore(std::uint32_t kind) const { return Of(kind, &Season::score); }
    std::uint32_t GetSeasonScore(std::uint32_t kind) const { return Of(kind, &Season::season_score); }
    std::uint32_t GetHighScore(std::uint32_t kind) const { return Of(kind, &Season::highest_score); }
    std::uint32_t GetSeasonBestScore(std::uint32_t kind) const { return Of(kind, &Season::highest_matchingrate); }
    std::uint32_t GetMatchingrate(std::uint32_t kind) const { return Of(kind, &Season::matchingrate); }
    std::uint32_t GetLastWinRewardCount(std::uint32_t kind) const { return Of(kind, &Season::last_win_reward_count); }
    std::uint32_t GetAllHighScore(std::uint32_t kind) const;  // of all time

    // ---- Recorded battles
    void ResetRanking(const Player& player);
    void ResetReplaylist(const Player& player);
    // What the player likes; a new season forgets the likes of the last one.
    void TakeLikes(const Network::mission_protocol::colosseum_history_information_struct& information);
    void Clear() { colosseumHistoryList.clear(); }
    void ChangeShareFlag(std::uint32_t historyId, std::uint32_t accountId);  // that account has shared it
    void ChangeData(const Battle& battle);

    // ---- The match that the player is in. Whoever leaves the game meanwhile hears its end when he comes back.
    static void NoteMatch(std::uint64_t startDate);  // 0: he knows how it has ended
    void TellOfLeftMatch();

    static bool IsDuelAvailable();
    static bool IsEventBattle(std::uint32_t kind);

private:
    template <class T>
    std::uint32_t Of(std::uint32_t kind, T Season::*member) const {
        const auto season = GetRankInfo(kind);
        return season ? static_cast<std::uint32_t>((*season).*member) : 0;
    }
    void OnArea(const Network::mission_protocol::field_menu_struct& menu,
                const Network::mission_protocol::area_data_struct& areas, const Player& self);
    void OnBlock(const Network::mission_protocol::block_data_struct& block, const Player& self);
    void OnPlayer(const Player& self);
    void OnDebugHistories(std::uint32_t result, const std::vector<Battle>& battles);

    std::map<std::uint32_t, Season> seasons_;               // by kind
    std::map<std::uint32_t, std::uint32_t> shareFlagCache;  // who has shared a battle, until the server knows it
};

}  // namespace Norwend::Models
