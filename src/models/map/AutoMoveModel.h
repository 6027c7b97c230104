#pragma once
#include <optional>

#include "engine/Maths.h"
#include "models/Model.h"

namespace Norwend::Zoz {
class FieldObjectData;
}

namespace Norwend::Models {

class QuestInfo;

// The player's character walks by itself: along the way points of the map to a place, to somebody, or to where a quest
// is done. The field watches over the walk and tells when it has ended or got stuck.
// What opens windows stands in ui/features/map/MapModelWindows.cpp.
class AutoMoveModel : public Model<AutoMoveModel> {
public:
    using Points = std::vector<Vector3>;
    using Target = Ref<Zoz::FieldObjectData>;

    AutoMoveModel();

    Event<AutoMoveModel&> OnPointUpdate;  // whenever the way or its end has changed
    Event<AutoMoveModel&> OnAutoMoveStart, OnAutoMoveStop;

    Points PointList;                    // to the destination
    std::optional<Vector3> TargetPoint;  // the destination, while the character is on its way
    std::uint64_t TargetNpcCode = 0;
    Target TargetObject;  // null when it is no object, and when it has gone
    bool TargetObjectSpecified() const { return !TargetObject.WasNeverSet(); }
    bool NotifyOnce = false;        // the next start is announced
    bool NotifyOnStartEnd = false;  // and so are this walk's start and end
    std::uint32_t AreaMapCode = 0;  // the block in which it began
    std::optional<Vector3> StopOverPoint;
    float WaitSecondInStopOver = 0;
    bool isEndDramaQuestAutoMove = false;  // goes on when the drama ends
    std::uint32_t ResearchedCount = 0;     // how often the way had to be found again

    bool IsAutoMoving() const { return TargetPoint.has_value(); }
    bool IsTarget(const Zoz::FieldObjectData& object) const;
    std::optional<std::uint32_t> autoQuestId();  // for which quest; none once that is cleared
    void SetAutoQuestId(std::optional<std::uint32_t> questCode) { autoQuestId_ = questCode; }
    // He has chosen another way: neither a quest nor a habitat leads him back behind the next gate,
    void DropReserved();
    void DropGoals();  // nor the autopilot

    void Refresh() override { OnPointUpdate.Raise(*this); }

    // ---- On its way. Where no way is found, the player is told.
    void RequestAutoMove(Zoz::FieldObjectData& target, bool notify);
    void RequestAutoMove(Vector3 targetPoint, bool notify, std::uint64_t targetNpcCode = 0,
                         const Callback<>& OnFoundReachableArea = {});
    void RequestAgain();
    bool RequestRouteChange(Vector3 position);  // by way of a place that the player has chosen; false: no way leads on

    // ---- Its end
    void Clear(bool isUseOnAutoMoveStop);
    void Suspend(bool isUseOnAutoMoveStop);  // it may go on later
    void OnAreaBlockChange();
    void OnInitializeAreaImmediatelyFollowing(bool isAreaChange);
    void Attainment();  // the character has arrived
    void ClearLineEffect();

    // ---- For quests
    void DoAutoMoveByQuestInfo(const QuestInfo& questInfo);
    void CallAutoMoveAtQuest(bool requestWarpWindowOpen);
    void CallAutoMoveWhenCloseDrama();

    // ---- To where a kind of monster lives, once the player is in its area
    struct MoveTargetInformation {
        std::uint32_t areaId, blockCode, rectId, personCode;
    };
    std::optional<MoveTargetInformation> moveTargetInformation;
    void ReserveHabitatAutoMove(std::uint32_t areaId, std::uint32_t blockCode, std::uint32_t rectId,
                                std::uint32_t personCode) {
        moveTargetInformation = {areaId, blockCode, rectId, personCode};
    }
    bool IsReservedHabitatAutoMove() const { return moveTargetInformation.has_value(); }
    void CancelHabitatAutoMove() { moveTargetInformation.reset(); }

private:
    bool Request(Vector3 targetPoint, bool notify);
    void SendRouteRequest(const Points& route, const Points& drawnRoute, bool notify);
    bool IsHabitatMonsterNear(std::uint32_t personCode) const;

    std::optional<std::uint32_t> autoQuestId_;
};

}  // namespace Norwend::Models
