#include "UIBannerManager.h"

#include <algorithm>

#include "core/GameTime.h"
#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"
#include "masterdata/lookups/Offers.h"
#include "models/login/UserFlagModel.h"

using Norwend::Models::UserFlagModel;
using Norwend::Zoz::InfoBannerTableHelper;

COMPONENT(UIBannerManager);

void UIBannerManager::Setup(std::uint32_t groupId) {
    if (!InSessionEvents({}, groupId).empty())
        NOT_BUILT("UIBannerManager::Setup");
    DeleteThisObject();
}

UIBannerManager::Banners UIBannerManager::InSessionEvents(const Types& eventTypeList, std::uint32_t groupId) {
    const DateTime now = Norwend::GameTime::DateTimeNow();
    Banners banners;
    for (const auto& row : InfoBannerTableHelper::InfoBannerTableDataList()) {
        DateTime start, end;
        const bool isOfGroup = groupId == 0 || row.groupId == groupId;
        const bool isOfType = !eventTypeList || std::find(eventTypeList->begin(), eventTypeList->end(),
                                                          row.eventType) != eventTypeList->end();
        if (isOfGroup && isOfType && InfoBannerTableHelper::CreateDateTime(row, start, end) && start <= now &&
            now <= end &&
            (row.flagCategory == 0 ||
             UserFlagModel::GetCategory(row.flagCategory)->GetFlag(row.flagIndex, row.flagBit)))
            banners.push_back(&row);
    }
    return banners;
}
