#pragma once
#include "battle/colosseum/ColosseumTimer.h"
#include "core/NorwendBehaviour.h"

// How well the battle server answers. A long silence is still told of for some seconds.
class UIColosseumAntenna : public NorwendBehaviour {
public:
    void Initialize();  // a replay has none

private:
    void OnFrame() override { timer_.OnUpdate(); }
    void Sample();
    void AntennaCheck();
    void SetBarActive(std::size_t count);
    BoundList<SceneObject> bars{"bars", 4};  // the weakest first
    ColosseumTimer timer_;
    float noResponseTime_ = 0;  // the longest one, in seconds
};
