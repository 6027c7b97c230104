/*
 * Runs one command by the clock of its scene. Update starts and ends it, and steps the routine of
 * one that stops the clock; Skip passes over it, and BreakOff ends it early. What OnEnable,
 * OnUpdate or OnDisable throws is logged here and goes no further. Set must come first, since the
 * system and the kind are used unchecked.
 */
#include "EventSceneCommandBase.h"

#include "app/GraphicsConfig.h"
#include "core/LayerUtility.h"
#include "direction/cameras/CameraUtil.h"
#include "direction/events/CharacterCommands.h"
#include "direction/events/EventSceneCommands.h"
#include "direction/events/EventSceneSystem.h"
#include "engine/Contains.h"
#include "engine/Log.h"
#include "engine/Physics.h"
#include "engine/Scene.h"
#include "field/scene/DistanceClipController.h"
#include "world/objects/EventCharacterData.h"
#include "world/states/ObjectStateController.h"

using namespace Norwend::Zoz;

namespace EventScene {

void EventSceneCommandBase::Set(EventSceneSystem& system, const CommandKind& kind) {
    system_ = system;
    kind_ = &kind;
}

std::string_view EventSceneCommandBase::GetCommand() const {
    return kind_->name;
}
void EventSceneCommandBase::ReadCommand(std::string_view text) {
    kind_->Read(*this, text);
}
std::string EventSceneCommandBase::WriteCommand() const {
    return kind_->Write(*this);
}

// ---- The course of the scene

// One that fails is over; the scene goes on.
void EventSceneCommandBase::Enable() {
    // Set before OnEnable, so that a callback arriving during it already finds the command on.
    // After a throw it is false again, and OnDisable isn't called.
    InTime = true;
    try {
        OnEnable();
    } catch (...) {
        Log::Caught("event scene", typeid(*this));
        InTime = false;
    }
}
void EventSceneCommandBase::Disable() {
    // Cleared first, so an OnDisable that throws isn't called again.
    InTime = false;
    try {
        OnDisable();
    } catch (...) {
        Log::Caught("event scene", typeid(*this));
    }
}

bool EventSceneCommandBase::Update(float eventElapsedTime) {
    const float previous = std::exchange(EventElapsedTime, eventElapsedTime);
    const bool isReached = eventElapsedTime >= StartTime, isOver = eventElapsedTime >= EndTime;
    if (IsStarted) {
        // A clock set back before the start ends it too; as IsStarted stays true, it doesn't begin
        // again.
        if (InTime && (isOver || !isReached))
            Disable();
    } else if (isReached) {
        IsStarted = true;
        Enable();
        // From 1.0 to 1.0 it is enabled and disabled here, without any OnUpdate.
        if (InTime && isOver)
            Disable();
        // Comes after the Disable above: without a length, the command is already off when its
        // routine begins.
        if (IsTimeStopCommand() && CurrentSystem().IsPlaying())
            timeStopProcess_ = HeldRoutine(TimeStopProcess());
    }
    if (InTime)
        try {
            OnUpdate(previous == eventElapsedTime);
        } catch (...) {
            Log::Caught("event scene", typeid(*this));
            Disable();
        }
    if (!timeStopProcess_.IsRunning())
        return false;
    if (timeStopProcess_.Step())
        return true;
    // Reached in the step in which the routine ends.
    if (const auto graphics = GraphicsConfig::Instance(); graphics && graphics->SimpleMenuBackground)
        CameraUtil::RebootBlur();
    return false;
}

// On a jump to 8, a running line that ended at 5 is disabled. One from 6 to 10 that hadn't begun
// counts as started and is never enabled; one that starts at exactly 8 still gets its turn.
void EventSceneCommandBase::Skip(float eventElapsedTime) {
    if (IsStarted) {
        if (InTime && EndTime < eventElapsedTime)
            Disable();
    } else if (eventElapsedTime > StartTime) {
        IsStarted = true;
    }
}

void EventSceneCommandBase::BreakOff() {
    // The routine stops before GiveBack, so it can't bring anything afterwards. IsStarted then
    // keeps the command from beginning later, and GiveBack comes even if it never began.
    timeStopProcess_.Stop();
    IsStarted = true;
    if (InTime)
        Disable();
    try {
        GiveBack();
    } catch (...) {
        Log::Caught("event scene", typeid(*this));
    }
}

Routine EventSceneCommandBase::TimeStopProcess() {
    co_return;
}
Routine EventSceneCommandBase::InitializeCommand() {
    co_return;
}
Routine EventSceneCommandBase::FinalizeCommand() {
    GiveBack();
    co_return;
}

float EventSceneCommandBase::Progress() const {
    // From 2 to 6, the clock at 3 gives 0.25. Without a length it is 1, which also avoids dividing
    // by zero.
    return EndTime > StartTime ? Maths::Clamp01((EventElapsedTime - StartTime) / (EndTime - StartTime)) : 1;
}

// ---- Characters

void EventSceneCommandBase::AddCharacterList(std::uint32_t objectId, EventCharacterData& data, Vector3 position,
                                             float rotY, bool isGround) {
    CurrentSystem().AddCharacterList(objectId, data);
    auto& object = data.GetObject();
    object.SetLocalPosition(isGround ? GetGroundPosition(position) : position);
    object.SetLocalScale(Vector3::One());
    if (data.StateCtrl)
        data.StateCtrl->DirectRotate(rotY);
}

Vector3 EventSceneCommandBase::GetGroundPosition(Vector3 position) {
    constexpr float kFromAbove = 10;
    // Starts above the position, so that ground a little higher than it is found too; without a
    // hit the position stays as it is.
    const auto hit = Physics::Raycast({position + Vector3(0, kFromAbove, 0), {0, -1, 0}}, Physics::kEndless,
                                      LayerUtility::MapCollision);
    return hit ? hit->point : position;
}

std::vector<std::uint32_t> EventSceneCommandBase::GetActionListForTarget(std::uint32_t objectId) const {
    std::vector<std::uint32_t> actions;
    const auto add = [&](std::uint32_t action) {
        // Each action is listed once, in script order: start 7 with loop 7, then start 9, gives 7,
        // 9.
        if (!Contains(actions, action))
            actions.push_back(action);
    };
    for (const auto& command : CurrentSystem().CommandList)
        if (const auto* action = dynamic_cast<const ActionCharacter*>(command.get()))
            if (action->ObjectId == objectId) {
                add(action->StartActionId);
                if (action->LoopActionId)
                    add(*action->LoopActionId);
            }
    return actions;
}

void EventSceneCommandBase::RefreshDistanceClipCtrl() {
    if (const auto clip = currentScene->Find<DistanceClipController>())
        clip->Refresh();
}

}  // namespace EventScene
