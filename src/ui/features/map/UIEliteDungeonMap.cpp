/*
 * Shows the elite dungeons on their map and marks which of them can be entered. SetUp draws the
 * list that the model holds and requests a new one, whose arrival runs the same drawing again
 * through the handler added in OnWake. Clicks are passed on as the code of the dungeon.
 */
#include "UIEliteDungeonMap.h"

#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "masterdata/EliteDungeonData.h"
#include "masterdata/lookups/Dungeons.h"
#include "models/dungeon/EliteDungeonModel.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "ui/features/map/UIWarpPoint.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

COMPONENT(UIEliteDungeonMap);

void UIEliteDungeonMap::OnWake() {
    EliteDungeonModel::Get().OnUpdateEliteDungeonList.Add(this, &UIEliteDungeonMap::OnUpdateDungeonList);
    for (auto* point : Points<UIEliteDungeonWarpPoint>())
        point->OnClickPoint.Add(this, &UIEliteDungeonMap::OnClickWarpPoint);
}
// What it knows already is seen at once, what has changed a moment later.
void UIEliteDungeonMap::SetUp() {
    OnUpdateDungeonList(EliteDungeonModel::Get().DungeonList);
    EliteDungeonModel::Get().RequestEliteDungeonList();
}

void UIEliteDungeonMap::OnUpdateDungeonList(const std::vector<std::uint32_t>& dungeons) {
    const std::uint32_t level = NorwendFacilityInstallModel::Get().WarpFacilityLevel();
    for (auto* point : Points<UIEliteDungeonWarpPoint>()) {
        const auto row = EliteDungeonTableHelper::Get(point->Code());
        // Open needs both a warp facility of sufficient level and a place in the list: at level 2
        // a dungeon of level 3 stays closed even when listed. A point without a row is not set up,
        // just hidden below.
        if (row)
            point->SetUp(*row, level >= row->level && Contains(dungeons, row->code));
        point->GetObject().SetActive(static_cast<bool>(row));
    }
}
void UIEliteDungeonMap::OnClickWarpPoint(UIWarpPoint& point) {
    OnClickWarpPointAction.Raise(point.Code());
}
