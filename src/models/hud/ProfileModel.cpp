/*
 * Sends the requests about players, names and explorer ranks. The Ask, Change and Claim methods
 * return an answer to wait for, tied to one dispatcher event; the plain Request methods only send,
 * and whoever listens to the dispatcher gets the reply.
 */
#include "ProfileModel.h"

#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/target_field_player_information_struct.h"

namespace Norwend::Models {

using Network::mission_protocol::target_field_player_information_struct;

void ProfileModel::RequestPlayer(std::uint32_t accountId) {
    Zoz::NetworkManager::SenderCL(
        [=](SenderClient& sender) { sender.C2A_request_field_player_information(accountId, false); });
}
AnswerOf<std::uint32_t, const target_field_player_information_struct&> ProfileModel::AskPlayer(
    std::uint32_t accountId) {
    return AskFor(
        &DispatcherClient::A2C_response_field_player_information, [=](SenderClient&) { RequestPlayer(accountId); },
        [=](std::uint32_t result, const target_field_player_information_struct& player) {
            // An error is accepted whatever account it carries; a success must be for the account
            // asked for, so that a reply about another player isn't taken for this one.
            return Zoz::NetworkManager::IsError(result) || player.player_info.account_id == accountId;
        });
}
AnswerOf<std::uint32_t, const std::string&> ProfileModel::ChangeName(const std::string& name) {
    return AskFor(&DispatcherClient::A2C_response_name_update,
                  [&](SenderClient& sender) { sender.C2A_request_name_update(name); });
}
void ProfileModel::RequestExplorerRank() {
    Zoz::NetworkManager::SenderCL([](SenderClient& sender) { sender.C2A_request_explorerrank_info(0); });
}
AnswerOf<std::uint32_t, std::uint32_t> ProfileModel::ClaimExplorerRewards() {
    // Marked with kNoResult because the first number of this answer is a rank, not a result code.
    return AskFor<kNoResult>(&DispatcherClient::A2C_notify_explorerrank_get_reward,
                             [](SenderClient& sender) { sender.C2A_request_explorerrank_get_reward(0); });
}

}  // namespace Norwend::Models
