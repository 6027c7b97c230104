#pragma once
#include "core/constants/RewardType.h"
#include "models/Model.h"
#include "models/hud/ContentsRewards.h"

namespace Norwend::Models {

// For which contents a reward waits to be collected.
class ContentsRewardModel : public Model<ContentsRewardModel> {
public:
    ContentsRewardModel();

    std::vector<Zoz::ContentsRewardInfo> RewardArray;
    Event<> OnUpdateContentsReward;
    Event<const Zoz::ContentsRewardItem&> OnRecieveGetContentsReward;  // the player is told of a refusal

    void RequestContentsRewardList();
    void RequestGetContentsReward(RewardType type);
    const Zoz::ContentsRewardInfo* GetRewardInfo(RewardType type) const;  // null when it isn't listed

private:
    void OnList(std::uint32_t filter,
                const std::vector<Network::mission_protocol::contents_reward_status_struct>& rewards);
    void OnReward(std::uint32_t result, std::uint32_t type, const std::vector<std::uint64_t>& parameters,
                  const std::vector<Network::mission_protocol::stack_item_struct>& rewards);
};

}  // namespace Norwend::Models
