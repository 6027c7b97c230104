#pragma once
#include <map>

#include "models/Model.h"
#include "protocol/colosseum_history_information_struct.h"

namespace Norwend::Models {

// Recorded battles that players share with the world or their guild. The player's own ones are in ColosseumModel.
class ColosseumReplayModel : public Model<ColosseumReplayModel> {
public:
    using Battle = Network::mission_protocol::colosseum_history_struct;

    ColosseumReplayModel();

    void RequestColosseumHistoryList(std::uint32_t rank, std::uint32_t kind);
    std::map<std::uint32_t, std::vector<Battle>> worldHistoryCache;  // by class, as far as they have come
    Event<> OnRcvHistory;

    // Its file lies on the replay server. It counts as shared once the game's server agrees.
    void Share(std::uint32_t historyId);
    void ShareWithGuild(std::uint32_t historyId, const std::string& comment);
    Event<std::uint32_t> OnRcvShare, OnRcvGuildShare;  // an enum_result_state

    void Like(std::uint32_t historyId);  // the player reads whether it was possible
    Event<> OnLiked;

private:
    void RcvHistory(std::uint32_t result, const Network::mission_protocol::colosseum_history_information_struct& all);
    void RcvShare(std::uint32_t result);
    void RcvLike(std::uint32_t result, std::uint32_t historyId);
    void RcvGuildShare(std::uint32_t result) { OnRcvGuildShare.Raise(result); }
    std::uint32_t requestedRank_ = 0, sharedId_ = 0;
};

}  // namespace Norwend::Models
