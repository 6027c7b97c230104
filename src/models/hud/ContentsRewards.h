#pragma once
#include <map>
#include <string>
#include <vector>

#include "core/constants/RewardType.h"
#include "protocol/contents_reward_status_struct.h"
#include "protocol/stack_item_struct.h"

// What duels, towers, raids and the like hold ready for the player. Contents that this client doesn't know count as
// none.

namespace Norwend::Zoz {

enum class RewardStatus { NotJoined, HasReward, Joined };

struct ContentsRewardInfo {
    explicit ContentsRewardInfo(const Network::mission_protocol::contents_reward_status_struct& rewardData);
    RewardType Type{};
    RewardStatus Status{};
};

struct ContentsRewardItem {
    ContentsRewardItem(std::uint32_t contentsRewardType, const std::vector<std::uint64_t>& parameters,
                       const std::vector<Network::mission_protocol::stack_item_struct>& rewardItems);
    RewardType Type{};
    std::vector<std::uint64_t> Parameters;
    std::map<std::uint64_t, std::uint32_t> StackItems;  // how many of each item
};

// The lines of a result.
struct ContentsRewardResultInfo {
    struct RewardLabelInfo {
        std::string Title;
        std::uint32_t Value = 0;
    };
    std::vector<RewardLabelInfo> ResultInfoArray;
};

}  // namespace Norwend::Zoz
