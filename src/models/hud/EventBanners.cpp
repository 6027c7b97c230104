/*
 * Picks the rows of the banner table that have a wanted type and group, run at the moment and pass
 * their flag. The time is read once, so all rows of a call are judged by the same moment.
 */
#include "EventBanners.h"

#include "engine/Contains.h"
#include "masterdata/EventBannerTableData.h"
#include "masterdata/TableTime.h"
#include "masterdata/lookups/Offers.h"
#include "models/login/UserFlagModel.h"

namespace Norwend::Models {

using Zoz::InfoBannerTableHelper;

static bool IsInSession(const NorwendData::EventBannerTableData& banner, DateTime now) {
    DateTime start, end;
    // CreateDateTime has to come first, as it fills both times; a row where it fails is left out.
    // Start and end themselves still count as running.
    return InfoBannerTableHelper::CreateDateTime(banner, start, end) && start <= now && now <= end &&
           (!banner.flagCategory ||
            UserFlagModel::GetCategory(banner.flagCategory)->GetFlag(banner.flagIndex, banner.flagBit));
}

Zoz::Rows<NorwendData::EventBannerTableData> EventBanners::InSession(const Types& types, std::uint32_t groupId) {
    const DateTime now = Zoz::TableTimeNow();
    const auto isWanted = [&](NorwendData::EventBannerType type) { return !types || Contains(*types, type); };
    return Zoz::AllRows(InfoBannerTableHelper::InfoBannerTableDataList(), [&](const auto& banner) {
        return (!groupId || banner.groupId == groupId) && isWanted(banner.eventType) && IsInSession(banner, now);
    });
}

}  // namespace Norwend::Models
