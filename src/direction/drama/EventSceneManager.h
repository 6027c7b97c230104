#pragma once
#include "core/Instances.h"

// The acted scenes of the story in the field.
class EventSceneManager : public Game::Manager::ManagerBase<EventSceneManager> {
public:
    bool IsPlaying() const;
};
