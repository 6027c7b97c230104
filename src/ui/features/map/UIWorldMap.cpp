/*
 * Fills the world map and passes its clicks on as plain codes. OnWake gives the buttons their
 * names and listeners; SetUp decides which of them are visible from what the warp model says at
 * that moment, so it has to be called again after a change there.
 */
#include "UIWorldMap.h"

#include <set>

#include "engine/ComponentType.h"
#include "masterdata/EventMapGroupData.h"
#include "masterdata/MapRegionData.h"
#include "masterdata/WarpPointData.h"
#include "masterdata/lookups/Events.h"
#include "masterdata/lookups/Maps.h"
#include "models/map/WarpPointModel.h"
#include "ui/features/map/UIWarpPoint.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

COMPONENT(UIWorldMap);

// The header only declares UIWarpPoint, so its inline click handlers reach the code through this
// function.
std::uint32_t UIWorldMap::CodeOf(const UIWarpPoint& point) {
    return point.Code();
}

void UIWorldMap::OnWake() {
    // A region without a master row gets neither name nor listener.
    for (UIWorldMapRegion* region : Points<UIWorldMapRegion>())
        if (const auto row = MapRegionTableHelper::Get(region->Code())) {
            region->SetUp(row->name.Str());
            region->OnClickPoint.Add(this, &UIWorldMap::OnClickRegion);
        }
    for (UIWarpPoint& button : eventMapButtonList) {
        button.SetUp(OrEmpty(EventMapTableHelper::GetEventGroupData(button.Code())).eventName.Str());
        button.OnClickPoint.Add(this, &UIWorldMap::OnClickEvent);
    }
}

void UIWorldMap::SetUp() {
    // Many points may share a region; the set keeps each code once. A region without an active
    // point is hidden.
    std::set<std::uint32_t> open;
    for (const auto& point : WarpPointModel::Get().ActiveWarpPoints)
        open.insert(WorldAreaTableHelper::GetRegionCode(point.data->worldAreaCode));
    for (UIWorldMapRegion* region : Points<UIWorldMapRegion>())
        region->GetObject().SetActive(open.contains(region->Code()));
    for (UIWarpPoint& button : eventMapButtonList)
        button.GetObject().SetActive(WarpPointModel::IsEventMapAvaliable(button.Code()));
}

UIWorldMapRegion* UIWorldMap::GetWorldMapRegion(std::uint32_t code) const {
    for (UIWorldMapRegion* region : Points<UIWorldMapRegion>())
        if (region->Code() == code)
            return region;
    // For a code that isn't on this map SetCurrentRegion gets null and doesn't move the icon.
    return nullptr;
}
void UIWorldMap::SetCurrentRegion(std::uint32_t regionCode) {
    if (const auto* region = GetWorldMapRegion(regionCode))
        ShowNorwendIcon(region->GetObject(), NorwendIconScale);
}
