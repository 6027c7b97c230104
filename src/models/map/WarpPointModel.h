#pragma once
#include <map>
#include <optional>

#include "masterdata/Rows.h"
#include "models/Model.h"
#include "models/OrderedMap.h"

namespace Norwend::Models {

// The places that the player may travel to at once, the favourites among them, and the way there.
// What opens windows stands in ui/features/map/MapModelWindows.cpp.
class WarpPointModel : public Model<WarpPointModel> {
public:
    using Point = NorwendData::WarpPointData;
    struct ActiveWarpPoint {
        Ptr<const Point> data;
        std::uint32_t needMana = 0;  // the price; in lists by distance the square of that
        std::uint32_t region = 0;    // in lists by distance
    };
    using Points = std::vector<ActiveWarpPoint>;
    using Favorites = std::vector<std::pair<std::uint32_t, Ptr<const Point>>>;  // by number, as the player has them

    WarpPointModel();
    static WarpPointModel& GetModel() { return Get(); }
    void InitializeData() { RequestModifyActiveWarpPoints(); }

    // ---- Warps. The player's character stops first; one warp at a time.
    bool IsWarping = false;  // on the way
    bool IsUnderWay() const { return IsWarping || warpRoutine_.IsRunning(); }
    static bool CanWarp(std::uint32_t /*warpPointId*/) { return true; }
    void RequestWarp(std::uint32_t warpPointId);
    Event<> OnReceiveWarpFailure;
    void OnFinishInitializeArea() { OnArrived(); }
    void OnFinishAreaBlockChange() { OnArrived(); }

    // ---- Points that are open
    Points ActiveWarpPoints;
    Event<> OnModifiyActiveWarpPoints;          // all of them are new
    Event<const Point&> OnReceiveAddWarpPoint;  // one more
    void RequestModifyActiveWarpPoints();
    bool IsActiveWarpPoint(std::uint32_t warpPointId) const;
    void OnReceiveOpenWarpPost(std::uint32_t warpPostCode, std::uint32_t costMana);

    // ---- Favourites. Changes count at once, and are told to the server.
    std::vector<std::uint32_t> FavoriteWarpPointCodeList;
    Event<> OnFavoriteUpdate;
    Event<const Favorites&> OnRecvFavoriteWarpPointInfo;
    bool IsFavorite(std::uint32_t warpPointId) const;
    std::uint32_t FavoriteWarpPointCount() const { return favoriteWarpPointCount_; }
    void SetFavoriteWarpPointCount(std::uint32_t count);  // the limit at most
    std::string GetWarpPointLimitCountString() const;
    void RequestFavoriteWarpPostInfo();
    bool RequestFavoriteRegister(std::uint32_t warpPostCode);  // false: the player has been told why
    bool RequestFavoriteUnRegister(std::uint32_t warpPostCode);
    void RequestFavoriteWarpPostChangeOrderNum(std::uint32_t warpPostCode, std::uint32_t orderNum);

    // ---- Distances
    // From each point all others that can be reached from its region, the nearest first; further regions come behind.
    const std::map<std::uint32_t, Points>& WarpPointsArray();
    static std::vector<std::uint32_t> GetChainRegionCodeCheckFlag(
        const NorwendData::List<NorwendData::RegionChainData>& regionData, std::uint32_t regionCode);
    std::uint32_t GetNearestActiveWarpPointId(std::uint32_t targetWarpPointId);  // itself when it is open; 0: none

    Points GetActiveWarpPointListByAreaCode(std::uint32_t areaCode) const;
    Points GetActiveInsteadWarpPointListByAreaCode(std::uint32_t areaCode) const;  // that stand for the area's own

    // ---- What is possible now
    static bool IsWorldMapOpen();  // it leads away at once: not out of a war or an Enigma
    bool IsEventWarpPointAvaliable(std::uint32_t warpPointCode, std::uint64_t eventEndTime) const;
    static bool IsAvaliableEventMapPoint(const NorwendData::EventMapData& point);
    static bool IsEventMapAvaliable(std::uint32_t eventCode);
    static bool IsExsitAvaliableEventMap(
        bool isRegular);  // one that opens on some days of each week, or one of the others
    static std::string IsValidWarpPoint(std::uint32_t warpPointId);  // why the player can't go there; empty: nothing
    static void ConfirmWarp(const Callback<bool>& onResult);         // whether the player leaves the area

private:
    using Candidates = std::vector<Network::mission_protocol::areamove_candidate_struct>;
    void OnReceiveCandidates(const Candidates& candidates);
    void OnReceiveWarpResult(std::uint32_t result);
    void OnRcvAreaInitialize() {
        warpRoutine_.Stop();  // the player goes elsewhere
    }
    void OnReceiveFavoriteWarpPoint(const std::vector<Network::mission_protocol::warppost_favorite_struct>& favorites);
    void OnRecvMoveStopNotify() { isStopped_ = true; }
    Routine Warp(std::uint32_t warpPointId);
    void OnArrived();
    void Arrive();

    RoutineHandle warpRoutine_;
    bool isStopped_ = false;
    std::optional<std::uint32_t> tmpAutoQuestId_;  // goes on after the warp
    std::uint32_t favoriteWarpPointCount_ = 0;
    std::map<std::uint32_t, Points> warpPointsArray_;
};

}  // namespace Norwend::Models
