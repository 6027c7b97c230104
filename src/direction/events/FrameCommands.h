#pragma once
#include <memory>
#include <string>

#include "direction/events/EventSceneCommandBase.h"

// What a scene is framed by: preparations, clean-up, and what the player may pass over.
namespace EventScene {

class InitializeCommands : public TimeStopCommand {
    Routine TimeStopProcess() override;
};

class FinalizeCommands : public TimeStopCommand {
    Routine TimeStopProcess() override;
};

// While it is on, the player may jump to its end.
class EventSkip : public EventSceneCommandBase {
public:
    void SkipFromUI() const;

private:
    void OnEnable() override;
    void OnDisable() override;
};

// Counts frames at the best look, from one command with 0 to the next one.
class Benchmark : public EventSceneCommandBase {
public:
    Benchmark();
    ~Benchmark() override;
    std::string phase;  // "0": it begins

private:
    class Measurement;
    void OnEnable() override;
    void GiveBack() override;
    std::unique_ptr<Measurement> measurement_;
};

}  // namespace EventScene
