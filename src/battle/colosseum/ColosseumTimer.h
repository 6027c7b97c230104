#pragma once
#include "engine/Event.h"

// Counts the phases of a battle of cards: a period of whole seconds, with ticks on the way. Whoever has one steps it
// once a frame.
class ColosseumTimer {
public:
    void SetInterval(int seconds, bool loop) { SetInterval(seconds, 0, loop); }
    void SetInterval(int seconds, float tick, bool loop);  // the time that has passed stays
    void OnUpdate();
    void ForceAllClearing();  // begins anew, unless it is over

    Event<> Excute;                  // a period is complete
    Event<float> AddIntervalExcute;  // each tick, with the seconds that have passed; the first one comes at once

private:
    int interval_ = 0;
    float addInterval_ = 0;  // 0: no ticks
    float counter_ = 0, addIntervalCounter_ = 0;
    bool isLoop_ = true, isFinish_ = false;
};
