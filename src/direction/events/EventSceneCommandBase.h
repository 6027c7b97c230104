#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/Maths.h"
#include "engine/Ref.h"
#include "engine/Routine.h"

class EventCharacterData;
class EventSceneSystem;

// What event scenes are made of: one class for each name that a script may use (EventSceneCommands.cpp has their
// table).
namespace EventScene {

struct CommandKind;

// A line of a script. It is on from its start to its end by the clock of the scene; one without a length is on and off
// in the same step.
class EventSceneCommandBase : public Tracked {
public:
    enum class CreateCharacterCheckType { None, ClothingCheck, NotCreateItUnlessHave };

    virtual ~EventSceneCommandBase() = default;
    void Set(EventSceneSystem& system, const CommandKind& kind);

    float StartTime = 0, EndTime = 0;  // seconds
    bool IsStarted = false, InTime = false;
    bool IsFinished() const { return IsStarted && !InTime && !timeStopProcess_.IsRunning(); }

    // ---- Its text: "start,end,parameters"
    std::string_view GetCommand() const;
    void ReadCommand(std::string_view text);  // throws std::invalid_argument
    std::string WriteCommand() const;         // the whole line

    // ---- The course of the scene
    bool Update(float eventElapsedTime);        // true: the clock stands still for it
    void Skip(float eventElapsedTime);          // the clock jumps there: what lies between never happens
    virtual int Priority() const { return 0; }  // in the clean-up the highest come first
    virtual Routine InitializeCommand();        // before the scene is seen
    virtual Routine FinalizeCommand();          // behind its last loading screen
    void BreakOff();                            // the scene is over, whatever was still to come

protected:
    virtual void OnEnable() {}
    virtual void OnDisable() {}
    virtual void OnUpdate(bool /*isEventProcessWait*/) {}  // true: the clock hasn't moved
    virtual bool IsTimeStopCommand() const { return false; }
    virtual Routine TimeStopProcess();
    virtual void GiveBack() {}  // what lasts longer than the command itself; may come more than once

    EventSceneSystem& CurrentSystem() const { return *system_; }
    float EventElapsedTime = 0;
    static constexpr float kShort = 0.1f;  // what takes less is done at once
    bool IsShort() const { return EndTime - StartTime < kShort; }
    float Progress() const;  // 0 to 1

    // ---- For those who bring characters
    void AddCharacterList(std::uint32_t objectId, EventCharacterData& data, Vector3 position, float rotY,
                          bool isGround);
    static Vector3 GetGroundPosition(Vector3 position);
    std::vector<std::uint32_t> GetActionListForTarget(std::uint32_t objectId) const;  // what the scene has it do
    static void RefreshDistanceClipCtrl();                                            // the camera is somewhere else

private:
    void Enable();
    void Disable();
    Ref<EventSceneSystem> system_;
    const CommandKind* kind_ = nullptr;
    HeldRoutine timeStopProcess_;
};

// One that has the clock wait until it is done.
class TimeStopCommand : public EventSceneCommandBase {
    bool IsTimeStopCommand() const override { return true; }
};

}  // namespace EventScene
