/*
 * Sends the crew and roulette requests to the server. Where a reply is expected, SendFor ties the
 * request to the dispatcher's response, and the caller receives the answer through the returned
 * AnswerOf; ending a talk is sent without waiting for anything.
 */
#include "NorwendCrewModel.h"

#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/bought_lottery_pack_item.h"
#include "protocol/stack_item_struct.h"

namespace Norwend::Models {

AnswerOf<const std::vector<std::uint64_t>&> NorwendCrewModel::AskGivers() {
    return SendFor(&DispatcherClient::A2C_response_acquired_dramabonus_characters,
                   [](SenderClient& sender) { sender.C2A_request_acquired_dramabonus_characters(0); });
}
void NorwendCrewModel::EndTalk(std::uint64_t baseCode, std::uint32_t talk) {
    // Both values are captured by copy, so the lambda doesn't depend on the parameters of this
    // call.
    Zoz::NetworkManager::SenderCL([=](SenderClient& sender) { sender.C2A_end_norwend_facility_talk(baseCode, talk); });
}
AnswerOf<std::uint32_t, std::uint32_t, std::uint32_t, const NorwendCrewModel::Presents&> NorwendCrewModel::TakePresent(
    std::uint32_t serial) {
    // The serial goes into the request and also to SendFor itself, unlike in AskGivers and
    // TurnRoulette.
    return SendFor(
        &DispatcherClient::A2C_response_beastfloor_get_monster_present,
        [=](SenderClient& sender) { sender.C2A_request_beastfloor_get_monster_present(serial); }, serial);
}
AnswerOf<std::uint32_t, std::uint64_t, const NorwendCrewModel::Prizes&, const NorwendCrewModel::Prizes&>
NorwendCrewModel::TurnRoulette() {
    return SendFor(&DispatcherClient::A2C_response_get_timeunit_lottery_pack,
                   [](SenderClient& sender) { sender.C2A_request_get_timeunit_lottery_pack(1); });
}

}  // namespace Norwend::Models
