/*
 * Runs one state of an object as a routine. Restart builds the routine anew from the request,
 * Update steps it once a frame, and onStateEnd stops it before OnEnd hears what comes next. The
 * last action played is remembered in action_.
 */
#include "ObjectStateBase.h"

namespace Norwend::ObjectState {

void ObjectStateBase::Enter(OBJECT_STATE state, NorwendObjectData& owner) {
    state_ = state;
    owner_ = owner;
}

void ObjectStateBase::Restart(const ObjectStateExtend& extend) {
    action_.reset();
    run_ = HeldRoutine(Run(extend));
}

void ObjectStateBase::Update() {
    if (!run_.IsRunning())
        return;
    run_.Step();
    OnUpdate();
}

void ObjectStateBase::onStateEnd(std::optional<OBJECT_STATE> next) {
    run_.Stop();
    OnEnd(next);
}

// ---- Actions

void ObjectStateBase::PlayAction(std::uint32_t id) {
    action_ = id;
    if (Actions())
        Actions()->StartAction(id);
}
void ObjectStateBase::PlayNext(std::uint32_t id) {
    if (action_ != id)
        PlayAction(id);
}
bool ObjectStateBase::IsPlayingAction() const {
    return action_ && IsPlayingAction(*action_);
}

Routine ObjectStateBase::PlayToEnd(std::uint32_t id) {
    PlayAction(id);
    // Waits a frame before it asks, so an action that cannot be played still takes one frame and a
    // caller that loops over it still yields.
    do {
        co_await NextFrame();
    } while (IsPlayingAction(id));
}

Routine ObjectStateBase::Keep(std::uint32_t id) {
    for (;;) {
        if (!IsPlayingAction(id) && ExistAction(id))
            PlayAction(id);
        co_await NextFrame();
    }
}

Routine ObjectStateBase::Forever() {
    for (;;)
        co_await NextFrame();
}

}  // namespace Norwend::ObjectState
