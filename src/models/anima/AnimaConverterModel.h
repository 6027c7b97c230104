#pragma once
#include <optional>

#include "models/InProgressInfo.h"
#include "models/Model.h"
#include "protocol/stack_item_struct.h"

namespace Norwend::Models {

class AnimaConverterInProgressInfo : public InProgressInfo {
public:
    std::uint64_t DstAnimaCode = 0;
    std::uint64_t DstAnimaCount = 0;  // 0 until the server tells it
};

// The facility that turns one kind of anima into another, one after the other.
// What opens windows stands in ui/features/anima/AnimaModelWindows.cpp.
class AnimaConverterModel : public Model<AnimaConverterModel> {
public:
    using InProgress = std::optional<AnimaConverterInProgressInfo>;

    AnimaConverterModel();

    InProgress InProgressInfo;  // none while it is idle
    Event<const InProgress&> OnNotifyActiveAnimaConverter;
    // Facility, when they change, and what it offers.
    Event<std::uint32_t, std::uint64_t, const std::vector<std::uint32_t>&> OnRecvAnimaConverterRateDict;
    Event<> OnRecvAnimaConverterStartDict;
    Event<> OnRecvAnimaRateListReloadDict;  // what was chosen isn't offered any more

    void OnSendAnimaConverterRateList(std::uint32_t facilitySerial, bool renew);
    void OnSendAnimaConverterStart(std::uint32_t facilitySerial, std::uint32_t candidateCode,
                                   std::uint64_t sourceAnimaCode, std::uint64_t destinationAnimaCode);
    void OnSendRequestAnimaConverterDetail(std::uint32_t facilitySerial);
    void OnSendAnimaConverterTake(std::uint32_t facilitySerial);

    bool IsAnimaConverterFacilityWorking(std::uint32_t facilitySerial) const;
    void EndAnimaConverter();

private:
    void OnCandidates(std::uint32_t result, std::uint32_t facilitySerial, std::uint64_t changeTime,
                      const std::vector<std::uint32_t>& candidates);
    void OnStarted(std::uint32_t result, std::uint32_t facilitySerial, std::uint32_t candidateCode,
                   std::uint64_t source, std::uint64_t destination, std::uint64_t startAt, std::uint64_t endAt);
    void OnDetail(std::uint32_t result, std::uint32_t facilitySerial, std::uint64_t startAt, std::uint64_t endAt,
                  std::uint64_t destination, std::uint64_t count);
    void OnTaken(std::uint32_t result, std::uint32_t facilitySerial,
                 const Network::mission_protocol::stack_item_struct& anima);
    static void ShowTaken(const Network::mission_protocol::stack_item_struct& anima);
    void UpdateActiveAnimaConverterInProgress(std::uint64_t animaCode, std::uint64_t count, std::uint64_t startSeconds,
                                              std::uint64_t endSeconds);
};

}  // namespace Norwend::Models
