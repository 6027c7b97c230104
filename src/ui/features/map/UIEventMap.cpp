/*
 * Shows those places of one event that are open now, and passes on clicks on them. SetUp must run
 * first, since it stores the event code that a click needs later.
 */
#include "UIEventMap.h"

#include "engine/ComponentType.h"
#include "masterdata/EventMapData.h"
#include "masterdata/EventMapGroupData.h"
#include "masterdata/lookups/Events.h"
#include "models/map/WarpPointModel.h"
#include "ui/features/map/UIWarpPoint.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

COMPONENT(UIEventMap);

void UIEventMap::OnWake() {
    for (auto* point : Points<UIEventMapWarpPoint>())
        point->OnClickPoint.Add(this, &UIEventMap::OnClickWarpPoint);
}

void UIEventMap::SetUp(std::uint32_t eventCode) {
    eventCode_ = eventCode;
    const auto& group = OrEmpty(EventMapTableHelper::GetEventGroupData(eventCode));
    for (auto* point : Points<UIEventMapWarpPoint>()) {
        // A point whose code is not in this event's group has no row and is hidden. isOpen
        // includes that test, so the row can be read below.
        const auto row = FirstRow(group.mapDataList, &NorwendData::EventMapData::code, point->Code());
        const bool isOpen = row && WarpPointModel::IsAvaliableEventMapPoint(*row);
        point->GetObject().SetActive(isOpen);
        if (isOpen)
            point->SetUp(*row);
    }
}

void UIEventMap::OnClickWarpPoint(UIWarpPoint& point) {
    const bool isRegular = EventMapTableHelper::IsRegularEventMap(eventCode_);
    // The event code goes along for regular events; for others the empty optional tells the
    // listener that there is no weekly schedule.
    OnClickWarpPointAction.Raise(point.Code(), isRegular ? std::optional(eventCode_) : std::nullopt);
}
