#pragma once
#include <optional>

#include "engine/Maths.h"
#include "masterdata/Forward.h"
#include "models/ServerListener.h"

namespace NorwendData {
struct QuestData;
}

namespace Norwend::Zoz {

class FieldScene;

// How the player leaves a place: by a warp, for which his wagon leaps, or because his time there is over. And what he
// is told when a quest had no room any more.
class FieldWarps : public Models::ServerListener {
public:
    explicit FieldWarps(FieldScene& scene);

    void RequestWarp(std::uint32_t warpPointId);  // one a second
    bool IsWarpInProgress() const { return warpProduction_.IsRunning(); }
    void Stop();  // also of a way that was to go on: the player is elsewhere
    static void RequestAreaMoveWithCost(std::uint32_t worldAreaCode,
                                        const std::vector<Network::mission_protocol::stack_item_struct>& items);

    // ---- Areas with a time limit
    void OnNotifyAreaLimitTime(std::uint64_t limitTime);  // milliseconds of the server
    bool HasLimitTime() const { return limitTime_.has_value(); }
    std::uint64_t LimitTime() const { return limitTime_.value_or(0); }  // milliseconds of the server's time
    bool IsOverLimitTime() const;
    void ClearLimitTime() { limitTime_.reset(); }
    Event<std::uint64_t, std::uint64_t> UpdateLimitTime;  // its end, and now
    void ResponseLeaveAreaLimitedTime();
    bool IsFighting() const;  // or is led into a fight: he leaves after his victory

    // ---- The way goes on after a rest
    void StartAutoMoveDelayRequest(float delaySecond, std::optional<std::uint32_t> autoQuestId, Vector3 targetPoint,
                                   bool notify, std::uint64_t targetNpcCode);
    void StopAutoMoveDelayRequest() { autoMoveDelay_.Stop(); }

    void ShowFailedOrder();  // one that was told while the player couldn't read it

private:
    Routine WarpProduction(std::uint32_t warpPointId);
    Routine WarpProductionCancel();
    void OnReceiveWarpResult();
    void ComeBack();
    void OnNotifyLeaveAreaLimitedTime();
    void ResponceFailOrder(std::uint32_t questCode, std::uint32_t count);
    Routine ShowFailedOrderDialog(Ptr<const NorwendData::QuestData> quest, std::uint32_t count);
    Routine AutoMoveDelayRequest(float delaySecond, std::optional<std::uint32_t> autoQuestId, Vector3 targetPoint,
                                 bool notify, std::uint64_t targetNpcCode);

    FieldScene& scene_;
    RoutineHandle warpProduction_, warpCancel_, autoMoveDelay_;
    double nextWarpAt_ = 0;
    std::optional<std::uint64_t> limitTime_;
    Ptr<const NorwendData::QuestData> failOrderData_;
    std::uint32_t failOrderCount_ = 0;
};

}  // namespace Norwend::Zoz
