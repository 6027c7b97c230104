/*
 * Mirrors in TrainingInProgressInfoDic what the server tells about training facilities. The
 * requests leave the map alone; it changes when an answer arrives at one of the four handlers tied
 * in the constructor. These pass accepted results to UpdateActiveTrainingInProgress, which writes
 * the map and raises OnNotifyActiveTraining.
 */
#include "AutoTrainingModel.h"

#include <algorithm>

#include "app/GameMainObject.h"
#include "models/ResultTexts.h"
#include "models/TheField.h"
#include "models/inventory/StackItemInventoryInfo.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/enum_norwendfacility_effect_type.h"
#include "world/objects/SelfPlayerFieldData.h"

namespace Norwend::Models {

AutoTrainingModel::AutoTrainingModel() {
    On(&DispatcherClient::A2C_response_use_training_facility, &AutoTrainingModel::OnStarted);
    On(&DispatcherClient::A2C_response_training_shortening, &AutoTrainingModel::OnShortened);
    On(&DispatcherClient::A2C_response_take_training_facility, &AutoTrainingModel::OnTaken);
    On(&DispatcherClient::A2C_response_active_training_facility, &AutoTrainingModel::OnActive);
}

// ---- Requests

void AutoTrainingModel::SendRequestGetAllTraningInfo() {
    // Leaves IsInited false, so that the caller can see that it has to try again.
    if (!Zoz::NetworkManager::ExistSender() || !TheField::Self())  // what is installed isn't known yet
        return;
    for (const std::uint32_t serial : NorwendFacilityInstallModel::GetInstalledFacilitySerial(
             Network::mission_protocol::enum_norwendfacility_effect_type::auto_training))
        SendRequestActiveTrainingFacility(serial);
    // Set once the loop is through; the answers arrive later, one by one, in OnActive.
    IsInited = true;
}
void AutoTrainingModel::SendRequestActiveTrainingFacility(std::uint32_t facilitySerial) {
    if (!GameMainObject::IsOfflineMode())
        Send([=](SenderClient& sender) { sender.C2A_request_active_training_facility(facilitySerial); });
}
// The caller gets an Answer to wait on, while OnStarted enters the training in the map
// independently of it.
Answer AutoTrainingModel::SendRequestUseTrainingFacility(std::uint32_t facilitySerial, std::uint32_t characterSerial,
                                                         std::uint32_t seconds) {
    TellIfOffline();
    return AskFor(
        &DispatcherClient::A2C_response_use_training_facility,
        [=](SenderClient& sender) {
            sender.C2A_request_use_training_facility(facilitySerial, characterSerial, seconds);
        },
        facilitySerial);
}
void AutoTrainingModel::SendRequestTrainingShortening(std::uint32_t facilitySerial, const StackItemInventoryInfo& item,
                                                      std::uint32_t count) {
    if (!GameMainObject::IsOfflineMode())
        AskOnce([&](SenderClient& sender) {
            sender.C2A_request_training_shortening(facilitySerial, {{item.ItemCode, count}});
        });
}
void AutoTrainingModel::SendRequestTakeTrainingFacility(std::uint32_t facilitySerial) {
    if (!GameMainObject::IsOfflineMode())
        AskOnce([=](SenderClient& sender) { sender.C2A_request_take_training_facility(facilitySerial); });
}

// ---- Answers

void AutoTrainingModel::OnStarted(std::uint32_t result, std::uint32_t facilitySerial, std::uint32_t characterSerial,
                                  std::uint32_t /*seconds*/, std::uint64_t startedAt, std::uint64_t expiredAt) {
    // A refusal changes nothing in the map.
    if (!Zoz::NetworkManager::IsError(result))
        UpdateActiveTrainingInProgress(facilitySerial, characterSerial, startedAt, expiredAt);
}
void AutoTrainingModel::OnActive(std::uint32_t facilitySerial, std::uint32_t characterSerial, std::uint32_t /*seconds*/,
                                 std::uint64_t startedAt, std::uint64_t expiredAt) {
    // An answer without a character neither touches the map nor raises the event.
    if (characterSerial)
        UpdateActiveTrainingInProgress(facilitySerial, characterSerial, startedAt, expiredAt);
}
void AutoTrainingModel::OnShortened(std::uint32_t result, std::uint32_t facilitySerial,
                                    const std::vector<Network::mission_protocol::stack_item_struct>& /*items*/,
                                    std::uint64_t expiredAt) {
    // Belongs to the AskOnce of the request and comes before the result is looked at, so that a
    // refusal ends the wait too.
    Answered();
    // The answer brings only the new end, so character and start come from the known training.
    // They are passed on by value, since the update overwrites the very entry that this points to.
    const auto training = GetTrainingInProgressInfo(facilitySerial);
    if (!TellRefusal(result) && training)
        UpdateActiveTrainingInProgress(facilitySerial, training->CharacterSerial, training->StartedAt, expiredAt);
}
void AutoTrainingModel::OnTaken(std::uint32_t result, std::uint32_t facilitySerial, std::uint32_t characterSerial,
                                std::uint32_t experience) {
    Answered();
    if (TellRefusal(result))
        return;
    // Raised before the entry is emptied, so listeners can still look up the training that has
    // ended.
    OnNotifyAutoTrainingComplete.Raise(facilitySerial, characterSerial, experience);
    UpdateActiveTrainingInProgress(facilitySerial, 0, 0, 0);
}

void AutoTrainingModel::UpdateActiveTrainingInProgress(std::uint32_t facilitySerial, std::uint32_t characterSerial,
                                                       std::uint64_t startedAt, std::uint64_t expiredAt) {
    // Has to come before the lookup below, which would create an entry for serial 0.
    if (!facilitySerial)
        return;
    auto& training = TrainingInProgressInfoDic[facilitySerial];
    // Three zeros mean idle: (7, 0, 0, 0) keeps key 7 in the map but empties its value.
    if (characterSerial || startedAt || expiredAt) {
        // A training that is there is overwritten in place, so pointers to it stay valid and show
        // the new times. Emptying the entry ends them.
        if (!training)
            training.emplace();
        training->CharacterSerial = characterSerial;
        training->StartedAt = startedAt;
        training->ExpiredAt = expiredAt;
    } else {
        training.reset();
    }
    OnNotifyActiveTraining.Raise(TrainingInProgressInfoDic);
}

// ---- Questions

Ptr<const TrainingInProgressInfo> AutoTrainingModel::GetTrainingInProgressInfo(std::uint32_t facilitySerial) const {
    const auto found = TrainingInProgressInfoDic.find(facilitySerial);
    // Null both for a facility that isn't in the map and for one whose entry has been emptied.
    return found != TrainingInProgressInfoDic.end() && found->second ? &*found->second : nullptr;
}
// The map is keyed by facility, so finding a character means going through all entries; emptied
// ones are skipped.
bool AutoTrainingModel::IsCharacterInTrainingProgress(std::uint32_t characterSerial) const {
    return std::any_of(TrainingInProgressInfoDic.begin(), TrainingInProgressInfoDic.end(), [=](const auto& entry) {
        return entry.second && entry.second->CharacterSerial == characterSerial;
    });
}

}  // namespace Norwend::Models
