/*
 * Shows the warp points of one region, hides those not yet open, and puts the Norwend icon on the
 * point nearest to the player. Names and click handlers are set once in OnWake, while SetUp can be
 * repeated to refresh what is open. A click marks its point and then passes the code to whoever
 * listens to OnClickWarpPointAction.
 */
#include "UIAreaMap.h"

#include "engine/ComponentType.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldNorwends.h"
#include "masterdata/WarpPointData.h"
#include "masterdata/lookups/Maps.h"
#include "models/login/UserInfoModel.h"
#include "models/map/WarpPointModel.h"
#include "ui/features/map/UIWarpPoint.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

COMPONENT(UIAreaMap);

void UIAreaMap::OnWake() {
    for (UIWarpPoint* point : Points<UIWarpPoint>()) {
        const auto row = WarpPointTableHelper::Get(point->Code());
        point->SetUp(row ? row->name.Str() : "");
        point->OnClickPoint.Add(this, &UIAreaMap::OnClickWarpPoint);
    }
}

void UIAreaMap::SetUp() {
    // Must come before GetNearPoint, which takes the nearest post just if its point is active.
    for (UIWarpPoint* point : Points<UIWarpPoint>())
        point->GetObject().SetActive(WarpPointModel::Get().IsActiveWarpPoint(point->Code()));
    if (const auto* near = GetNearPoint())
        ShowNorwendIcon(near->GetObject(), 1);
    else
        HideNorwendIcon();
}

UIWarpPoint* UIAreaMap::GetByWarpPointCode(std::uint32_t code) const {
    for (UIWarpPoint* point : Points<UIWarpPoint>())
        if (point->Code() == code)
            return point;
    return nullptr;
}
// The post nearest to him; while that is still closed, one that is open in his block.
UIWarpPoint* UIAreaMap::GetNearPoint() const {
    const auto field = FieldManager::GetInstance();
    const auto post =
        field && field->Self ? field->Norwends->GetNearNorwendPost(field->Self->GetObject().Position()) : nullptr;
    // The nearest post may belong to another map or still be closed; in both cases the search goes
    // on below.
    if (UIWarpPoint* near = post ? GetByWarpPointCode(post->id) : nullptr; near && near->GetObject().IsActive())
        return near;
    const auto& user = UserInfoModel::Get();
    // The first open point in the player's own area and block wins. If this map has no point for
    // it, the result is null and SetUp hides the icon.
    for (const auto& point : WarpPointModel::Get().ActiveWarpPoints)
        if (point.data->worldAreaCode == user.MasterAreaCode() && point.data->areaBlockId == user.MasterAreaBlock)
            return GetByWarpPointCode(point.data->id);
    return nullptr;
}

void UIAreaMap::Select(std::uint32_t code) {
    // Runs over all points, so the old mark goes as the new one is set. Code 0 matches none and
    // clears the selection, as OnShown does.
    for (UIWarpPoint* point : Points<UIWarpPoint>())
        point->SetSelectedWarpPoint(code && point->Code() == code);
}
void UIAreaMap::OnClickWarpPoint(UIWarpPoint& point) {
    Select(point.Code());
    OnClickWarpPointAction.Raise(point.Code());
}
