/*
 * Answers which campaigns are running and at what rate, from a cached list. Lookups call
 * UpdateData first, which rebuilds the list when the master data has a new generation or the time
 * reaches nextChange_. Between those moments the schedules aren't read again.
 */
#include "CampaignModel.h"

#include <algorithm>

#include "masterdata/CampaignData.h"
#include "masterdata/CampaignScheduleData.h"
#include "masterdata/CampaignType.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/TableTime.h"
#include "masterdata/lookups/Campaigns.h"

namespace Norwend::Models {

using Zoz::CampaignTableHelper;

void CampaignModel::AcquisitionNowData() {
    const DateTime now = Zoz::TableTimeNow();
    campaigns_.clear();
    for (const auto& campaign : CampaignTableHelper::GetNowCampaignDataList(now))
        campaigns_.push_back(campaign);
    nextChange_ = firstEnd_ = {DateTime::kLast};
    for (const auto& schedule : CampaignTableHelper::CampaignScheduleTable()) {
        // A campaign that expires at tick 100 still runs at 100, so its end becomes a change at
        // 101.
        const DateTime after{schedule.ExpiredAt.ticks + 1};  // it still runs at its very end
        if (schedule.ActivateAt <= now && now < after)
            firstEnd_ = std::min(firstEnd_, schedule.ExpiredAt);
        // Starts and ends both count if they lie ahead. At 50, with schedules 40 to 100 and 70 to
        // 90, nextChange_ becomes 70, while firstEnd_ is 100, as only the first is running.
        for (const DateTime change : {schedule.ActivateAt, after})
            if (change > now)
                nextChange_ = std::min(nextChange_, change);
    }
    generation_ = Zoz::DatabaseAsset::Generation();
}

void CampaignModel::UpdateData() {
    if (generation_ != Zoz::DatabaseAsset::Generation() || Zoz::TableTimeNow() >= nextChange_)
        AcquisitionNowData();
}

bool CampaignModel::IsNowTimeOverScheduleExpiredAt() {
    // Must be read before UpdateData, which may move firstEnd_ on to a later end and hide the one
    // just passed.
    const bool isOver = Zoz::TableTimeNow() >= firstEnd_;
    UpdateData();
    return isOver;
}

Ptr<const CampaignModel::Data> CampaignModel::GetNowData(Type type, std::uint64_t value) {
    // The first match in list order wins. A campaign with Value 0 applies to any value, and for
    // SmithingProductLevel the value isn't compared at all.
    for (const auto& campaign : GetNowDataList(type))
        if (type == Type::SmithingProductLevel || campaign->Value == 0 || campaign->Value == value)
            return campaign;
    return nullptr;
}

std::vector<Ptr<const CampaignModel::Data>> CampaignModel::GetNowDataList(Type type) {
    UpdateData();
    std::vector<Ptr<const Data>> ofType;
    if (type != Type::None)
        std::copy_if(campaigns_.begin(), campaigns_.end(), std::back_inserter(ofType),
                     [type](const auto& campaign) { return campaign->Type == type; });
    return ofType;
}
Ptr<const CampaignModel::Data> CampaignModel::GetNowFirstData(Type type) {
    const auto running = GetNowDataList(type);
    return running.empty() ? nullptr : running.front();
}

std::uint32_t CampaignModel::GetRate(Type type, std::uint64_t value) {
    const auto campaign = GetNowData(type, value);
    return campaign ? campaign->Rate : CampaignTableHelper::RateStandard;
}
bool CampaignModel::IsCharacterCampaignTarget(std::uint64_t baseCharacterCode) {
    UpdateData();
    return std::any_of(campaigns_.begin(), campaigns_.end(),
                       [=](const auto& campaign) { return campaign->Value == baseCharacterCode; });
}

}  // namespace Norwend::Models
