#pragma once
#include <memory>
#include <optional>

#include "characters/actions/ActionController.h"
#include "characters/actions/ActionIds.h"
#include "engine/Routine.h"
#include "engine/Time.h"
#include "protocol/Forward.h"
#include "world/objects/NorwendObjectData.h"
#include "world/states/ObjectStateController.h"

namespace Norwend::ObjectState {

// One thing that an object can be doing. What it does is a routine, which goes on by one step a frame and whose end is
// the state's own; most states last until another one takes their place. A state is one class in one .cpp:
//
//     class Faint : public ObjectStateBase {
//         Routine Run(ObjectStateExtend) override { … }
//     };
//     OBJECT_STATE_CLASS(Faint)
class ObjectStateBase : public Tracked {
public:
    using battle_skillaction_struct = Network::mission_protocol::battle_skillaction_struct;

    virtual ~ObjectStateBase() = default;
    void Enter(OBJECT_STATE state, NorwendObjectData& owner);  // once, when it is made
    void Restart(const ObjectStateExtend& extend);
    void Update();
    void onStateEnd(std::optional<OBJECT_STATE> next);  // none: nothing takes its place yet
    bool IsDone() const { return !run_.IsRunning(); }
    OBJECT_STATE StateType() const { return state_; }

    virtual void OnResetModel() {}
    virtual void OnModelSwitch() { OnResetModel(); }
    // From the server, while a skill is used.
    virtual void OnSkillActionUpdate(const battle_skillaction_struct&, Ref<NorwendObjectData> /*target*/) {}
    virtual void OnUpdateSkillTarget(const battle_skillaction_struct&, Ref<NorwendObjectData> /*target*/,
                                     std::uint64_t /*nextHitTime*/) {}

protected:
    virtual Routine Run(ObjectStateExtend extend) = 0;
    virtual void OnUpdate() {}  // after each step
    virtual void OnEnd(std::optional<OBJECT_STATE> /*next*/) {}

    NorwendObjectData& Owner() const { return *owner_; }
    ObjectStateController& Ctrl() const { return *owner_->StateCtrl; }
    ActionController* Actions() const { return owner_->ActionCtrl.Get(); }
    bool ExistAction(std::uint32_t id) const { return Actions() && Actions()->ExistAction(id); }

    void PlayAction(std::uint32_t id);
    void PlayNext(std::uint32_t id);  // unless it was the last one that the state has played
    bool IsPlayingAction() const;     // the last one
    bool IsPlayingAction(std::uint32_t id) const { return Actions() && Actions()->IsNowPlayingAction(id); }
    Routine PlayToEnd(std::uint32_t id);
    Routine Keep(std::uint32_t id);  // plays it again and again; never ends
    static Routine Forever();

private:
    OBJECT_STATE state_{};
    Ref<NorwendObjectData> owner_;
    std::optional<std::uint32_t> action_;
    HeldRoutine run_;
};

std::unique_ptr<ObjectStateBase> MakeState(OBJECT_STATE state);  // null for what nobody can be doing

#define OBJECT_STATE_CLASS(State)                        \
    std::unique_ptr<ObjectStateBase> MakeState(State*);  \
    std::unique_ptr<ObjectStateBase> MakeState(State*) { \
        return std::make_unique<State>();                \
    }

}  // namespace Norwend::ObjectState
