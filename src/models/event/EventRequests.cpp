/*
 * Sends the requests of the event windows, each as one static call without state of its own; all
 * but ClaimGpsGift return an answer object typed by the values to expect.
 */
#include "EventRequests.h"

#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"

namespace Norwend::Models {

AnswerOf<const EventRequests::Codes&> EventRequests::AskGpsGifts() {
    return SendFor(&DispatcherClient::A2C_response_gps_give_list,
                   [](SenderClient& sender) { sender.C2A_request_gps_give_list(0); });
}
// The bool is what SenderCL returns for the sending; no answer is tied to this call.
bool EventRequests::ClaimGpsGift(float latitude, float longitude) {
    return Zoz::NetworkManager::SenderCL(
        [=](SenderClient& sender) { sender.C2A_request_gps_get_bonus(latitude, longitude); });
}
AnswerOf<std::uint32_t, std::uint64_t, std::uint64_t, std::uint64_t> EventRequests::AskWorldChallenge(
    std::uint32_t code) {
    return SendFor<kNoResult>(
        &DispatcherClient::A2C_response_worldchallengeinfo,
        [=](SenderClient& sender) { sender.C2A_request_worldchallengeinfo(code); }, code);
}

AnswerOf<const std::string&, const std::string&, const EventRequests::Rewards&> EventRequests::AskPortal() {
    return SendFor(&DispatcherClient::A2C_response_TNM_information,
                   [](SenderClient& sender) { sender.C2A_request_TNM_information(0); });
}
AnswerOf<std::uint32_t, const EventRequests::Rewards&> EventRequests::ClaimPortalRewards(const Rewards& rewards) {
    // The lambda refers to the caller's list and holds no copy, so it can run only while that list
    // is alive.
    return AskFor(&DispatcherClient::A2C_response_TNM_get_reward,
                  [&](SenderClient& sender) { sender.C2A_request_TNM_get_reward(rewards); });
}

}  // namespace Norwend::Models
