#pragma once
#include <optional>

#include "core/NorwendBehaviour.h"
#include "engine/Physics.h"

namespace Norwend::Zoz {

class FieldObjectData;
class ServantFieldData;

// Lets a servant follow its master: it keeps its favourite place beside him, catches up when he walks off, and has a
// look at what can be gathered nearby while he stands still. Lengths and times are those of AttachFieldManagerInfo.
class ServantMoveController : public NorwendBehaviour {
public:
    enum class State { Idle, MaterialIdle, MaterialMove, TraceStart, TraceMove, Warp };

    Vector3 GetMasterLovPosition() const;
    State CurrentState() const { return state_; }

private:
    void OnFirstFrame() override;
    void OnFrame() override;
    ServantFieldData& Servant() const { return *servant_; }
    const FieldObjectData& Master() const;

    void SetState(State state, float seconds);
    void SetIdle(bool haveMaterial);
    void SetTraceStart();
    bool IsIdle() const { return state_ == State::Idle || state_ == State::MaterialIdle; }
    void FaceMaster();

    void Decide();
    bool WarpToMaster();
    SceneObject* NearestMaterial() const;
    Vector3 Goal();
    void PlayIdleEmotion();
    std::optional<Vector3> StepTo(Vector3 goal);  // where the ground is then
    std::optional<RaycastHit> Obstacle(Vector3 from, Vector3 to) const;
    void GravityDown(Vector3 from, Vector3 ground);

    Ref<ServantFieldData> servant_;
    State state_ = State::Idle;
    float timer_ = 0;
    float gravity_ = 0;                  // metres a frame
    std::optional<Vector3> standingAt_;  // on the ground, as far as is known
    Ref<SceneObject> material_;
    std::vector<std::uint32_t> emotions_;
};

}  // namespace Norwend::Zoz
