#pragma once
#include "core/NorwendBehaviour.h"

// How a season's reward is handed over: the curtain rises, a message, what there is to read, and then the buttons. An
// effect that is missing leaves out only itself.
class SeasonRewardScene : public NorwendBehaviour {
public:
    void Play();
    bool IsPlaying() const { return routine_.IsRunning(); }

private:
    void OnHidden() override { routine_.Stop(); }
    Routine Run();
    Bound<SceneObject> curtainEffect{"curtainEffect"}, messageEffect{"messageEffect"}, rewardEffect{"rewardEffect"},
        panel{"panel"}, buttonList{"buttonList"};
    RoutineHandle routine_;
};
