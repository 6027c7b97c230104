#pragma once
#include <optional>
#include <vector>

#include "core/NorwendBehaviour.h"

namespace Norwend::Zoz {

class NorwendFieldData;

// Lets a Norwend follow its owner through the field: it trots behind him as far as there is room for it, glides to him
// when he is far away, and steps aside from others. Its level tells how near is near.
class NorwendMoveController : public NorwendBehaviour {
public:
    enum class MOVE_STATE { WALK, JUMP, GLIDE };

    void SetTargetPosition(std::optional<Vector3> point) { targetPosition_ = point; }  // none: the owner again
    void SetWarpPosition(Vector3 point);
    Routine RequestWarpAction();                                          // it leaps, and is about to arrive at the end
    void SetSearchTimeLate(float seconds) { searchTimeLate_ = seconds; }  // it looks for others then
    MOVE_STATE MoveState() const { return moveState_; }

private:
    void OnWake() override;
    void OnFrame() override;
    void HitCheck();
    void UpdateMove();
    void Escape();
    void TurnTo(Vector3 point);
    std::vector<Vector3> PeopleNearOwner() const;
    void Trot();  // as long as it goes on
    std::optional<float> TurnPast(Vector3 target) const;
    void ChooseLanding();
    void LeaveBadPlace();
    void MoveTo(Vector3 point);
    Vector3 GetGroundPoint(Vector3 point, float squaredDistance);

    Ref<NorwendFieldData> norwendFieldData_;
    std::optional<Vector3> targetPosition_;
    Ref<SceneObject> notPlayerCharacter_;  // that stands in its way
    MOVE_STATE moveState_ = MOVE_STATE::WALK;
    std::optional<float> turn_;       // past what stands on its way, in degrees; none: it can't go on
    std::optional<Vector3> landing_;  // where it comes down; none: wherever its owner is
    std::optional<Vector3> refuge_;   // where there is room again, while it trots out of a bad place
    std::optional<Vector3> movedTo_;  // by itself; wherever else it is, somebody has put it there
    bool isPut_ = false;              // there, and it hasn't looked yet whether there is room
    float lookTime_ = 0;              // until it looks again where it can go
    float searchTimeLate_ = 1;
    float currentTime_ = 0;     // of the leap
    float idleMotionTime_ = 0;  // until it stands
};

}  // namespace Norwend::Zoz
