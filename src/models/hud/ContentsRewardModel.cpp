/*
 * Holds the state of the content rewards as the server last told it and passes on what a claimed
 * reward contained. A request for the list ends in OnList, which rebuilds RewardArray and raises
 * its event; a claim ends in OnReward, which leaves the array as it is, so its states change only
 * with a new list.
 */
#include "ContentsRewardModel.h"

#include <algorithm>

#include "models/ResultTexts.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/enum_result_state.h"

namespace Norwend::Models {

using Zoz::ContentsRewardInfo;

ContentsRewardModel::ContentsRewardModel() {
    On(&DispatcherClient::A2C_response_contents_reward_list, &ContentsRewardModel::OnList);
    On(&DispatcherClient::A2C_response_get_contents_reward, &ContentsRewardModel::OnReward);
}

void ContentsRewardModel::RequestContentsRewardList() {
    Send([](SenderClient& sender) { sender.C2A_request_contents_reward_list(0); });
}
void ContentsRewardModel::RequestGetContentsReward(RewardType type) {
    // AskOnce is paired with Answered in OnReward.
    AskOnce([type](SenderClient& sender) { sender.C2A_request_get_contents_reward(static_cast<std::uint32_t>(type)); });
}

// The tower always has its two lines, whatever the server tells.
void ContentsRewardModel::OnList(std::uint32_t /*filter*/,
                                 const std::vector<Network::mission_protocol::contents_reward_status_struct>& rewards) {
    const auto tower = static_cast<std::uint32_t>(RewardType::Tower);
    RewardArray.clear();
    for (const auto& reward : rewards)
        RewardArray.emplace_back(reward);
    // These come after the server's lines. GetRewardInfo takes the first match, so for the tower
    // it finds HasReward unless the server sent a line of its own.
    for (const auto status : {Zoz::RewardStatus::HasReward, Zoz::RewardStatus::NotJoined})
        RewardArray.emplace_back(
            Network::mission_protocol::contents_reward_status_struct{tower, static_cast<std::uint32_t>(status)});
    OnUpdateContentsReward.Raise();
}

void ContentsRewardModel::OnReward(std::uint32_t result, std::uint32_t type,
                                   const std::vector<std::uint64_t>& parameters,
                                   const std::vector<Network::mission_protocol::stack_item_struct>& rewards) {
    // Called before the result is looked at, so that a refusal ends the wait as well.
    Answered();
    if (!TellRefusal(result,
                     {{Network::mission_protocol::enum_result_state::error_not_found, "DIC_ERROR_FOG_REWARD_NONE"}}))
        OnRecieveGetContentsReward.Raise(Zoz::ContentsRewardItem(type, parameters, rewards));
}

const ContentsRewardInfo* ContentsRewardModel::GetRewardInfo(RewardType type) const {
    // Gives null for a type without a line. The pointer leads into RewardArray and mustn't be kept
    // beyond the next OnList, which clears it.
    const auto found =
        std::find_if(RewardArray.begin(), RewardArray.end(), [type](const auto& r) { return r.Type == type; });
    return found == RewardArray.end() ? nullptr : &*found;
}

}  // namespace Norwend::Models
