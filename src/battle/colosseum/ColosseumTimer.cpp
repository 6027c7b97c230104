/*
 * Adds up frame time and raises a tick event at fixed steps and a completion event per period,
 * either once or in a loop.
 */
#include "ColosseumTimer.h"

#include "engine/Time.h"

void ColosseumTimer::SetInterval(int seconds, float tick, bool loop) {
    interval_ = seconds;
    addInterval_ = tick;
    isLoop_ = loop;
}
void ColosseumTimer::ForceAllClearing() {
    counter_ = addIntervalCounter_ = 0;
}

// A long frame has one tick; the others follow in the next frames.
void ColosseumTimer::OnUpdate() {
    if (isFinish_)
        return;
    counter_ += Time::Delta();
    if (addInterval_ != 0 && counter_ >= addIntervalCounter_) {
        AddIntervalExcute.Raise(counter_);
        addIntervalCounter_ += addInterval_;
    }
    if (counter_ < static_cast<float>(interval_))
        return;
    // The state is settled before Excute is raised, so a handler already sees the new period or
    // the end.
    if (isLoop_)
        ForceAllClearing();
    else
        isFinish_ = true;
    Excute.Raise();
}
