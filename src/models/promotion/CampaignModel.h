#pragma once
#include "engine/DateTime.h"
#include "masterdata/Forward.h"
#include "models/Model.h"

namespace Norwend::Models {

// The campaigns that run now, and what they change.
class CampaignModel : public Model<CampaignModel> {
public:
    using Data = NorwendData::CampaignData;
    using Type = NorwendData::CampaignType;

    Ptr<const Data> GetNowData(Type type, std::uint64_t value);  // null when none runs for it
    bool IsCampaign(Type type, std::uint64_t value) { return static_cast<bool>(GetNowData(type, value)); }
    std::vector<Ptr<const Data>> GetNowDataList(Type type);  // for any value
    Ptr<const Data> GetNowFirstData(Type type);
    std::uint32_t GetRate(Type type, std::uint64_t value);  // percent; 100 without one
    std::uint64_t GetCapmaignRateAppliedValue(std::uint64_t baseValue, Type type, std::uint64_t value) {
        return baseValue * GetRate(type, value) / 100;
    }
    bool IsCharacterCampaignTarget(std::uint64_t baseCharacterCode);
    bool IsNowTimeOverScheduleExpiredAt();  // one has just ended
    void AcquisitionNowData();

    bool IsResetOnDelete() const override { return false; }

private:
    void UpdateData();
    std::vector<Ptr<const Data>> campaigns_;
    DateTime nextChange_;                    // when a schedule starts or has ended
    DateTime firstEnd_ = {DateTime::kLast};  // of those that run
    int generation_ = -1;                    // of the master data
};

}  // namespace Norwend::Models
