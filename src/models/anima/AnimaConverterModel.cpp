/*
 * Exchanges requests and answers with the server about the anima converter and keeps the running
 * conversion in InProgressInfo. The request methods do nothing in offline mode. Start and detail
 * answers both go through UpdateActiveAnimaConverterInProgress, which fills the info and tells
 * listeners, and a successful take empties it again. An empty InProgressInfo is the sign that
 * nothing is being converted.
 */
#include "AnimaConverterModel.h"

#include <algorithm>

#include "app/GameMainObject.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/NorwendFacilityData.h"
#include "models/ResultTexts.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/enum_result_state.h"

namespace Norwend::Models {

AnimaConverterModel::AnimaConverterModel() {
    On(&DispatcherClient::A2C_response_anima_converter_candidate_list, &AnimaConverterModel::OnCandidates);
    On(&DispatcherClient::A2C_response_anima_converter_start, &AnimaConverterModel::OnStarted);
    On(&DispatcherClient::A2C_response_anima_converter_detail, &AnimaConverterModel::OnDetail);
    On(&DispatcherClient::A2C_response_anima_converter_take, &AnimaConverterModel::OnTaken);
}

// ---- Requests

void AnimaConverterModel::OnSendAnimaConverterRateList(std::uint32_t facilitySerial, bool renew) {
    if (!GameMainObject::IsOfflineMode())
        Ask([=](SenderClient& sender) {
            renew ? sender.C2A_renew_anima_converter_candidate_list(facilitySerial)
                  : sender.C2A_request_anima_converter_candidate_list(facilitySerial);
        });
}
void AnimaConverterModel::OnSendAnimaConverterStart(std::uint32_t facilitySerial, std::uint32_t candidateCode,
                                                    std::uint64_t sourceAnimaCode, std::uint64_t destinationAnimaCode) {
    if (!GameMainObject::IsOfflineMode())
        AskOnce([=](SenderClient& sender) {
            sender.C2A_request_anima_converter_start(facilitySerial, candidateCode, sourceAnimaCode,
                                                     destinationAnimaCode);
        });
}
void AnimaConverterModel::OnSendRequestAnimaConverterDetail(std::uint32_t facilitySerial) {
    if (!GameMainObject::IsOfflineMode())
        Ask([=](SenderClient& sender) { sender.C2A_request_anima_converter_detail(facilitySerial); });
}
void AnimaConverterModel::OnSendAnimaConverterTake(std::uint32_t facilitySerial) {
    if (!GameMainObject::IsOfflineMode())
        AskOnce([=](SenderClient& sender) { sender.C2A_request_anima_converter_take(facilitySerial); });
}

// ---- Answers

void AnimaConverterModel::OnCandidates(std::uint32_t result, std::uint32_t facilitySerial, std::uint64_t changeTime,
                                       const std::vector<std::uint32_t>& candidates) {
    // Comes before the result is looked at, here and in the other answers, so that a refusal
    // counts as an answer too.
    Answered();
    if (!TellRefusal(result))
        OnRecvAnimaConverterRateDict.Raise(facilitySerial, changeTime, candidates);
}
void AnimaConverterModel::OnStarted(std::uint32_t result, std::uint32_t /*facilitySerial*/,
                                    std::uint32_t /*candidateCode*/, std::uint64_t /*source*/,
                                    std::uint64_t destination, std::uint64_t startAt, std::uint64_t endAt) {
    Answered();
    // This result never gets to TellRefusal. It raises the reload event instead, and
    // InProgressInfo stays as it was.
    if (result == Network::mission_protocol::enum_result_state::error_animaconverter_converttype)
        return OnRecvAnimaRateListReloadDict.Raise();
    if (TellRefusal(result))
        return;
    // The start answer carries no count, so 0 stands in until OnDetail brings one. The info is
    // filled before the start event, so its listeners can already read it.
    UpdateActiveAnimaConverterInProgress(destination, 0, startAt, endAt);
    OnRecvAnimaConverterStartDict.Raise();
}
void AnimaConverterModel::OnDetail(std::uint32_t result, std::uint32_t /*facilitySerial*/, std::uint64_t startAt,
                                   std::uint64_t endAt, std::uint64_t destination, std::uint64_t count) {
    Answered();
    // A failed detail request is passed over without a message, and the info keeps its last state.
    if (result == 0)
        UpdateActiveAnimaConverterInProgress(destination, count, startAt, endAt);
}
void AnimaConverterModel::OnTaken(std::uint32_t result, std::uint32_t /*facilitySerial*/,
                                  const Network::mission_protocol::stack_item_struct& anima) {
    Answered();
    if (TellRefusal(result))
        return;
    // Shown before the info is emptied, so InProgressInfo still holds the conversion during this
    // call.
    ShowTaken(anima);
    EndAnimaConverter();
}

// The server tells the times in seconds.
void AnimaConverterModel::UpdateActiveAnimaConverterInProgress(std::uint64_t animaCode, std::uint64_t count,
                                                               std::uint64_t startSeconds, std::uint64_t endSeconds) {
    // An anima code of 0 means that nothing is being converted. The info is emptied without an
    // event here, unlike in EndAnimaConverter.
    if (!animaCode) {
        InProgressInfo.reset();
        return;
    }
    // Made only when there is none. Otherwise the four fields below are overwritten in place.
    if (!InProgressInfo)
        InProgressInfo.emplace();
    InProgressInfo->DstAnimaCode = animaCode;
    InProgressInfo->DstAnimaCount = count;
    // InProgressInfo holds milliseconds, so 90 seconds become 90000. Both times need the same
    // factor, or the span between them would be wrong.
    InProgressInfo->StartedAt = startSeconds * 1000;
    InProgressInfo->ExpiredAt = endSeconds * 1000;
    OnNotifyActiveAnimaConverter.Raise(InProgressInfo);
}
void AnimaConverterModel::EndAnimaConverter() {
    // Emptied before the event, so listeners receive an optional without a value and can tell from
    // it that the converter is idle.
    InProgressInfo.reset();
    OnNotifyActiveAnimaConverter.Raise(InProgressInfo);
}

// True when a conversion is held, the serial is among the installed facilities and its base code
// is that of the converter. The info has no facility serial, so the base code is what ties the two
// together. ExpiredAt plays no part: a conversion whose time is up still counts until it is taken.
bool AnimaConverterModel::IsAnimaConverterFacilityWorking(std::uint32_t facilitySerial) const {
    const auto installed = NorwendFacilityInstallModel::GetInstalledFacilityList();
    const bool isInstalled = std::any_of(installed.begin(), installed.end(),
                                         [=](const auto& facility) { return facility.serial == facilitySerial; });
    // Each lookup runs only if the one before gave something, so a gap anywhere ends in null and
    // the answer is false.
    const auto item =
        InProgressInfo && isInstalled ? NorwendFacilityInstallModel::GetFacilityInfo(facilitySerial) : nullptr;
    const auto facility = item ? NorwendFacilityInstallModel::GetFacilityData(item->ItemCode) : nullptr;
    return facility && facility->baseFacilityCode == Zoz::GameSettingsHelper::NorwendAnimaConverterBaseCode();
}

}  // namespace Norwend::Models
