#pragma once
#include <atomic>

#include "core/Timer.h"
#include "engine/Component.h"
#include "engine/Event.h"

// A timer that goes on whatever the frames do, and tells of its end in the next frame. What ends while the component is
// disabled is not told.
class ThreadingScheduleComponent : public Component {
public:
    class TimeoutEvent : public Event<ThreadingScheduleComponent&> {
    public:
        void RaiseOnce(ThreadingScheduleComponent& component);  // to those of before; they may subscribe again
    };
    TimeoutEvent OnTimeout;

    void SetTimeout(std::uint32_t timeout);  // milliseconds; once, and then nobody is subscribed any more
    void SetInterval(std::uint32_t interval) { SetInterval(interval, interval); }
    void SetInterval(std::uint32_t interval, std::uint32_t offset);  // the first one after the offset
    void Stop() { timer_.Stop(); }
    bool IsRepeating() const { return isRepeating_; }

private:
    void OnShown() override { isListening_ = true; }
    void OnHidden() override { isListening_ = false; }
    void OnFrame() override;

    // All that the timer's thread touches.
    std::atomic<bool> isListening_{false}, isTimeout_{false};
    bool isRepeating_ = false;
    ThreadingTimer::Timer timer_{[this] {
        if (isListening_)
            isTimeout_ = true;
    }};
};
