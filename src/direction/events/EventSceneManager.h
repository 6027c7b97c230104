#pragma once
#include "core/Instances.h"
#include "engine/Callback.h"
#include "engine/Event.h"
#include "engine/Routine.h"

class EventSceneSystem;

// Plays the acted scenes of the story in the field, one at a time, and owns all of it: whoever asked for a scene may
// go, and it still ends, with everything as it was before.
class EventSceneManager : public Game::Manager::ManagerBase<EventSceneManager> {
public:
    void FinalizeManager();
    // Lasts as long as the loading. `onResult` comes once, when the scene is over, however it ends.
    Routine OnInitializeEvent(std::uint64_t eventCode, Callback<> onResult);
    void OnUpdate();        // each frame of the field
    void OnUninitialize();  // sounds, shakes and colours of the scene end; with the scene at the latest
    static bool IsEvent();  // one is being loaded or played

    Ref<EventSceneSystem> EventSystem;
    Event<> StartEventSceneEvent;  // it has been loaded

    void FinalizeEvent();  // at once

private:
    HeldRoutine loading_;
    bool hasBegun_ = false, isOwed_ = false;
    Callback<> OnResult;
    std::vector<Ref<SceneObject>> loopSeListBeforeEventscene;
};
