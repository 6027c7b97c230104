/*
 * Turns the server's reward records into the client's own types. Numbers are checked before they
 * are cast to an enum, so a record with an unknown one keeps its default values.
 */
#include "ContentsRewards.h"

namespace Norwend::Zoz {

static bool IsKnown(std::uint32_t type) {
    return type <= static_cast<std::uint32_t>(RewardType::Enigma);
}

ContentsRewardInfo::ContentsRewardInfo(const Network::mission_protocol::contents_reward_status_struct& rewardData) {
    // One unknown number drops both fields, so a valid type never stands beside a status that
    // wasn't read.
    if (!IsKnown(rewardData.type) || rewardData.status > static_cast<std::uint32_t>(RewardStatus::Joined))
        return;
    Type = static_cast<RewardType>(rewardData.type);
    Status = static_cast<RewardStatus>(rewardData.status);
}

ContentsRewardItem::ContentsRewardItem(std::uint32_t contentsRewardType, const std::vector<std::uint64_t>& parameters,
                                       const std::vector<Network::mission_protocol::stack_item_struct>& rewardItems) {
    if (!IsKnown(contentsRewardType))
        return;
    Type = static_cast<RewardType>(contentsRewardType);
    Parameters = parameters;
    // Stacks of the same item add up: 3 and 2 of one code become a single entry of 5.
    for (const auto& item : rewardItems)
        StackItems[item.itemcode] += item.count;
}

}  // namespace Norwend::Zoz
