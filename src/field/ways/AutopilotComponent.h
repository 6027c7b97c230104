#pragma once
#include <optional>

#include "core/NorwendBehaviour.h"
#include "engine/Routine.h"

namespace Norwend::Zoz {

class ActiveBlockEventLocation;
class FieldObjectData;

// Finds the player's character the next monster to fight or the next material to gather, and sends it there. It looks
// again whenever a walk has ended, and every two seconds while there is nothing that can be reached.
class AutopilotComponent : public Component {
public:
    enum AutopilotMode : std::uint32_t { None, Battle, Material };  // bits
    static constexpr float TargetSearchInterval = 2;

    void Activate(SceneObject& self, std::uint32_t mode, std::optional<Vector3> pinPoint = {});  // near that point
    void Deactivate();
    void ResetFinders(bool isSendRequest);  // what was found before may be found again
    std::uint32_t Mode() const { return mode_; }
    bool HasMode(std::uint32_t mode) const { return (mode_ & mode) == mode; }
    bool IsActive() const { return mode_ != None; }
    std::string WhyWaiting() const;  // there is nothing for it, or nothing in its range; empty: there is something

private:
    struct Target {
        float distance;
        Ref<SceneObject> object{};
        Ref<FieldObjectData> monster{};
        Ref<ActiveBlockEventLocation> material{};
    };
    void OnShown() override;
    void OnAutoMoveStop();
    void FindTarget();
    bool GoToTarget();
    bool IsOnHisWay() const;
    const char* ReasonToWait() const;
    void SetReason(const char* reason);
    Target FindTargetObject(float range) const;
    void FindCloserFieldObject(Vector3 position, Target& best) const;
    void FindCloserEventLocation(Vector3 position, Target& best) const;
    Routine TimeoutRoutine();

    std::uint32_t mode_ = None;
    Ref<SceneObject> self_;
    std::optional<Vector3> pinPoint_;
    std::vector<Ref<ActiveBlockEventLocation>> foundLocations_;  // each is gathered once
    std::vector<Ref<FieldObjectData>> unreached_;                // no way leads there from where he stands
    bool isFirstFind_ = false;
    std::string reason_;  // the code of the text; empty: it has found something, or he isn't there yet
    RoutineHandle timeoutRoutine_;
};

}  // namespace Norwend::Zoz
