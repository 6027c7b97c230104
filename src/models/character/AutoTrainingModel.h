#pragma once
#include <map>

#include "models/Answer.h"
#include "models/InProgressInfo.h"
#include "models/Model.h"
#include "protocol/stack_item_struct.h"

namespace Norwend::Models {

class StackItemInventoryInfo;

class TrainingInProgressInfo : public InProgressInfo {
public:
    std::uint32_t CharacterSerial = 0;
};

// Facilities that train characters while the player is away, one character each.
class AutoTrainingModel : public Model<AutoTrainingModel> {
public:
    using Trainings = std::map<std::uint32_t, std::optional<TrainingInProgressInfo>>;  // by the facility's serial

    AutoTrainingModel();

    Trainings TrainingInProgressInfoDic;  // a facility that has been used keeps its place, with nothing in it
    Event<const Trainings&> OnNotifyActiveTraining;
    // Facility, character and the experience that it has gained.
    Event<std::uint32_t, std::uint32_t, std::uint32_t> OnNotifyAutoTrainingComplete;
    bool IsInited = false;  // the server has been asked for all facilities

    void SendRequestGetAllTraningInfo();
    void SendRequestActiveTrainingFacility(std::uint32_t facilitySerial);
    static Answer SendRequestUseTrainingFacility(std::uint32_t facilitySerial, std::uint32_t characterSerial,
                                                 std::uint32_t seconds);
    void SendRequestTrainingShortening(std::uint32_t facilitySerial, const StackItemInventoryInfo& item,
                                       std::uint32_t count);
    void SendRequestTakeTrainingFacility(std::uint32_t facilitySerial);

    Ptr<const TrainingInProgressInfo> GetTrainingInProgressInfo(std::uint32_t facilitySerial) const;  // null: idle
    bool HasTrainingCharacter(std::uint32_t facilitySerial) const {
        return static_cast<bool>(GetTrainingInProgressInfo(facilitySerial));
    }
    bool IsCharacterInTrainingProgress(std::uint32_t characterSerial) const;

private:
    void OnStarted(std::uint32_t result, std::uint32_t facilitySerial, std::uint32_t characterSerial,
                   std::uint32_t seconds, std::uint64_t startedAt, std::uint64_t expiredAt);
    void OnActive(std::uint32_t facilitySerial, std::uint32_t characterSerial, std::uint32_t seconds,
                  std::uint64_t startedAt, std::uint64_t expiredAt);
    void OnShortened(std::uint32_t result, std::uint32_t facilitySerial,
                     const std::vector<Network::mission_protocol::stack_item_struct>& items, std::uint64_t expiredAt);
    void OnTaken(std::uint32_t result, std::uint32_t facilitySerial, std::uint32_t characterSerial,
                 std::uint32_t experience);
    void UpdateActiveTrainingInProgress(std::uint32_t facilitySerial, std::uint32_t characterSerial,
                                        std::uint64_t startedAt, std::uint64_t expiredAt);
};

}  // namespace Norwend::Models
