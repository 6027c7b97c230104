/*
 * Answers which warp points are near, which can be used now and whether the player may leave. For
 * distances, WarpPointsArray orders the points around each point with InOrderFrom, which follows
 * the region links, and GetNearestActiveWarpPointId takes the first open one from that order. The
 * event checks build on each other, from a single map through its group to the whole table.
 * ConfirmWarp passes its answer to a callback, either at once or from a dialog.
 */
#include <algorithm>

#include "core/GameTime.h"
#include "engine/Contains.h"
#include "engine/TextFormat.h"
#include "masterdata/BlockData.h"
#include "masterdata/EventMapData.h"
#include "masterdata/EventMapGroupData.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/RegionChainData.h"
#include "masterdata/TableTime.h"
#include "masterdata/TextOf.h"
#include "masterdata/WarpPointData.h"
#include "masterdata/WorldAreaData.h"
#include "masterdata/lookups/Events.h"
#include "masterdata/lookups/Maps.h"
#include "models/dungeon/InstanceDungeonModel.h"
#include "models/enigma/EnigmaModel.h"
#include "models/login/UserFlagModel.h"
#include "models/login/UserInfoModel.h"
#include "models/map/WarpPointModel.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "models/war/WarModel.h"
#include "ui/windows/CommonDialogManager.h"

// Which points are near, and which are possible.

namespace Norwend::Models {

using namespace Zoz;
using Point = WarpPointModel::Point;
using Points = WarpPointModel::Points;
using RegionChains = NorwendData::List<NorwendData::RegionChainData>;

// ---- Distances

std::vector<std::uint32_t> WarpPointModel::GetChainRegionCodeCheckFlag(const RegionChains& regionData,
                                                                       std::uint32_t regionCode) {
    // Links are read in one direction, from base to chain region, so a way back needs a row of its
    // own. A row without a flagCategory holds for everyone; the others need the player's flag.
    std::vector<std::uint32_t> linked;
    for (const auto& chain : regionData)
        if (chain.baseRegionCode == regionCode &&
            (!chain.flagCategory ||
             UserFlagModel::GetCategory(chain.flagCategory)->GetFlag(chain.flagIndex, chain.flagBit)))
            linked.push_back(chain.chainRegionCode);
    return linked;
}

// Enough for comparing, so no root is taken: points 3 and 4 apart on the two axes give 25. The
// fraction is cut off, so distances that differ by less than 1 may count as equal.
static std::uint32_t SquaredDistance(const Point& a, const Point& b) {
    const float x = a.mapPosX - b.mapPosX, y = a.mapPosY - b.mapPosY;
    const float xSquared = x * x, ySquared = y * y;
    return static_cast<std::uint32_t>(xSquared + ySquared);
}

// Ring by ring: the point's own region with those linked to it, then what is linked to these, and so on.
static Points InOrderFrom(const Point& start, const Rows<Point>& all, const RegionChains& chains) {
    // If region 1 links to 2, and 2 to 3, the first ring holds the points of 1 and 2 mixed by
    // distance, and the second those of 3. The start itself is in the first ring, at distance 0.
    Points order;
    std::vector<std::uint32_t> regions{start.regionCode};
    const auto addLinkedTo = [&](std::size_t first) {
        // Fixed before the loop, so that regions added during it wait for the next ring. A region
        // already listed isn't added again, which lets the search end even when links run in a
        // circle.
        const std::size_t last = regions.size();
        for (; first < last; ++first)
            for (const std::uint32_t linked : WarpPointModel::GetChainRegionCodeCheckFlag(chains, regions[first]))
                if (!Contains(regions, linked))
                    regions.push_back(linked);
    };
    addLinkedTo(0);
    for (std::size_t ring = 0; ring < regions.size();) {
        // Marks where this ring begins in both lists: regions up to end belong to it, and points
        // from firstPoint on are its own.
        const std::size_t firstRegion = ring, firstPoint = order.size(), end = regions.size();
        for (; ring < end; ++ring)
            for (const auto& point : all)
                if (point->regionCode == regions[ring])
                    order.push_back({point, SquaredDistance(start, *point), point->regionCode});
        // Sorts this ring only. A point at distance 4 in a later ring therefore stays behind one
        // at 900 in an earlier ring. needMana holds the squared distance here, not a price.
        std::stable_sort(order.begin() + static_cast<std::ptrdiff_t>(firstPoint), order.end(),
                         [](const auto& a, const auto& b) { return a.needMana < b.needMana; });
        // Looks for links from this ring's regions; if they lead nowhere new, the loop ends.
        addLinkedTo(firstRegion);
    }
    return order;
}

const std::map<std::uint32_t, Points>& WarpPointModel::WarpPointsArray() {
    // Worked out for all points at the first call and reused after that. It pairs each point with
    // the whole table, so it is too much work to repeat for each query.
    if (warpPointsArray_.empty()) {
        const auto all = WarpPointTableHelper::GetAll();
        const auto chains = OrEmpty(Tables().PartialData).RegionChainTable;
        for (const auto& point : all)
            warpPointsArray_[point->id] = InOrderFrom(*point, all, chains);
    }
    return warpPointsArray_;
}

std::uint32_t WarpPointModel::GetNearestActiveWarpPointId(std::uint32_t targetWarpPointId) {
    // Points with ignoreOpenFlag don't count as open here, not even when the target is one of
    // them.
    const auto isOpen = [this](std::uint32_t id) {
        return std::any_of(ActiveWarpPoints.begin(), ActiveWarpPoints.end(), [id](const ActiveWarpPoint& point) {
            return point.data->id == id && !point.data->ignoreOpenFlag;
        });
    };
    if (ActiveWarpPoints.empty() || !targetWarpPointId)
        return 0;
    if (isOpen(targetWarpPointId))
        return targetWarpPointId;
    // If 5 is wanted but closed, and its order is 5, 8, 3 with only 3 open, the result is 3. A
    // target that the table doesn't know gives 0.
    const auto near = WarpPointsArray().find(targetWarpPointId);
    if (near != WarpPointsArray().end())
        for (const ActiveWarpPoint& point : near->second)
            if (isOpen(point.data->id))
                return point.data->id;
    return 0;
}

template <class F>
static Points Select(const Points& points, F holds) {
    // The chosen points keep the order they have in the source list.
    Points selected;
    std::copy_if(points.begin(), points.end(), std::back_inserter(selected),
                 [&](const auto& point) { return holds(*point.data); });
    return selected;
}
Points WarpPointModel::GetActiveWarpPointListByAreaCode(std::uint32_t areaCode) const {
    return Select(ActiveWarpPoints, [=](const Point& point) { return point.worldAreaCode == areaCode; });
}
Points WarpPointModel::GetActiveInsteadWarpPointListByAreaCode(std::uint32_t areaCode) const {
    // The area's own points name their substitutes, and 0 names none. If point 12 of the area
    // names 40 and 40 is open, 40 is chosen, once even if several points name it.
    const auto ofArea = WarpPointTableHelper::WarpPointDataByWorldAreaCode(areaCode);
    return Select(ActiveWarpPoints, [&](const Point& point) {
        return std::any_of(ofArea.begin(), ofArea.end(), [&](const auto& own) {
            return own->insteadWarpPointId && own->insteadWarpPointId == point.id;
        });
    });
}

// ---- Events

bool WarpPointModel::IsEventWarpPointAvaliable(std::uint32_t warpPointCode, std::uint64_t eventEndTime) const {
    // The end is exclusive: at eventEndTime itself the answer is already false.
    return UnixTime::Now() < eventEndTime && IsActiveWarpPoint(warpPointCode);
}
template <class Row>
static bool IsNowWithin(const Row& row) {
    // Read once, so both comparisons use the same moment. Start and end both belong to the span.
    const DateTime now = Zoz::TableTimeNow();
    return row.startTime <= now && now <= row.endTime;
}
bool WarpPointModel::IsAvaliableEventMapPoint(const NorwendData::EventMapData& point) {
    // Without a flagCategory the time alone decides; otherwise the player's flag value must lie in
    // the given range as well.
    return IsNowWithin(point) &&
           (!point.flagCategory ||
            UserFlagModel::IsBetweenValue(point.flagCategory, point.flagIndex, point.flagBitFrom, point.flagBitTo));
}
bool WarpPointModel::IsEventMapAvaliable(std::uint32_t eventCode) {
    const auto group = EventMapTableHelper::GetEventGroupData(eventCode);
    // The group and at least one of its maps must both be possible now. An unknown event or a
    // group without maps gives false.
    return group && IsNowWithin(*group) &&
           std::any_of(group->mapDataList.begin(), group->mapDataList.end(), IsAvaliableEventMapPoint);
}
bool WarpPointModel::IsExsitAvaliableEventMap(bool isRegular) {
    const auto events = EventMapTableHelper::EventMapTable();
    return std::any_of(events.begin(), events.end(), [=](const auto& event) {
        return EventMapTableHelper::IsRegularEventMap(event.key) == isRegular && IsEventMapAvaliable(event.key);
    });
}

// ---- Going away

bool WarpPointModel::IsWorldMapOpen() {
    return NorwendFacilityInstallModel::Get().Granted().IsWarpFacility && !WarModel::Get().IsNowWarMode() &&
           !EnigmaModel::Get().IsNowEnigmaMode();
}

void WarpPointModel::ConfirmWarp(const Callback<bool>& onResult) {
    const UserInfoModel& user = UserInfoModel::Get();
    const auto& area = OrEmpty(user.MasterAreaData());
    // The inner lambda copies onResult, because a dialog may answer after ConfirmWarp has returned
    // and the reference is gone.
    const auto answer = [&](bool mayGo) { return Callback<>(&Get(), [=] { onResult(mayGo); }); };
    // The key's text is filled with the name of the player's block, and No always answers false.
    const auto ask = [&](const char* key, const Callback<>& onYes) {
        const auto block =
            BlockDataTableHelper::GetBlockDataByAreaCodeAndBlockId(user.MasterAreaCode(), user.MasterAreaBlock);
        CommonDialogManager::Open_YesNo(FormatText(TextOf(key), OrEmpty(block).blockName), onYes, answer(false));
    };
    constexpr std::uint32_t allowed = 1;
    // The order of the cases matters: in an elite area, a dungeon or a war, the area's own leave
    // settings are never looked at.
    if (WorldAreaTableHelper::IsEliteArea(user.MasterAreaCode())) {
        ask("DIC_FIELD_ELITE_AREA_LEAVE_CONFIRM_MESSAGE", answer(true));
    } else if (InstanceDungeonModel::Get().IsNowInstanceDungeon() || WarModel::Get().IsNowWarMode()) {
        // Tied to Yes, so the item history is requested only when the player agrees to leave.
        Callback<> leave(&Get(), [] { InstanceDungeonModel::Get().RequestInstanceDungeonGetItemHistory(); });
        ask("DIC_FIELD_DUNGEON_AREA_LEAVE_CONFIRM_MESSAGE", leave += answer(true));
    } else if (!area.leavePermissionState || !area.limitTime) {
        // No dialog here: onResult runs before ConfirmWarp returns, so callers must be ready for
        // that. With a limitTime set, a leavePermissionState of 0 ends here, 1 asks and 2 is
        // refused.
        onResult(true);
    } else if (area.leavePermissionState == allowed) {
        ask("DIC_FIELD_AREA_LEAVE_CONFIRM_MESSAGE_FORMAT1", answer(true));
    } else {
        // There is nothing to choose, so closing the message answers false and the caller still
        // hears back.
        CommonDialogManager::Open_Ok(TextOf("DIC_FIELD_AREA_LEAVE_NOT_ALLOWABLE_MESSAGE"), answer(false));
    }
}

}  // namespace Norwend::Models
