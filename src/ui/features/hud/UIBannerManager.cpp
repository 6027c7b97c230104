#include "UIBannerManager.h"

#include <algorithm>

#include "core/GameTime.h"
#include "engine/ComponentType.h"
#include "masterdata/lookups/Offers.h"
#include "models/login/UserFlagModel.h"

COMPONENT(UIBannerManager);

using Norwend::Models::UserFlagModel;
using Norwend::Zoz::InfoBannerTableHelper;

static bool IsInSession(const NorwendData::EventBannerTableData& banner, DateTime now) {
    DateTime start, end;
    return InfoBannerTableHelper::CreateDateTime(banner, start, end) && start <= now && now <= end &&
           (!banner.flagCategory ||
            UserFlagModel::GetCategory(banner.flagCategory)->GetFlag(banner.flagIndex, banner.flagBit));
}

UIBannerManager::Banners UIBannerManager::InSessionEvents(const Types& eventTypeList, std::uint32_t groupId) {
    const DateTime now = Norwend::GameTime::DateTimeNow();
    const auto isWanted = [&](NorwendData::EventBannerType type) {
        return !eventTypeList || std::find(eventTypeList->begin(), eventTypeList->end(), type) != eventTypeList->end();
    };
    return Norwend::Zoz::AllRows(InfoBannerTableHelper::InfoBannerTableDataList(), [&](const auto& banner) {
        return (!groupId || banner.groupId == groupId) && isWanted(banner.eventType) && IsInSession(banner, now);
    });
}
