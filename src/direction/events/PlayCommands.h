#pragma once
#include <string>

#include "direction/events/EventSceneCommandBase.h"

// Something else has the screen for a while: a cutscene, a drama, another scene or a film.
namespace EventScene {

class PlayCutscene : public TimeStopCommand {
public:
    std::int32_t CutCode = 0;

private:
    Routine TimeStopProcess() override;
};

class PlayDrama : public TimeStopCommand {
public:
    std::int32_t DramaCode = 0, DramaIndex = 0;

private:
    Routine TimeStopProcess() override;
    void GiveBack() override;
    std::uint32_t drama_ = 0;
};

class PlayEventScene : public TimeStopCommand {
public:
    std::uint64_t EventId = 0;

private:
    Routine TimeStopProcess() override;
    void GiveBack() override;
    Ref<EventSceneSystem> SubEventScene;
};

class PlayMovie : public TimeStopCommand {
public:
    std::string MovieFileName;

private:
    Routine TimeStopProcess() override;
};

}  // namespace EventScene
