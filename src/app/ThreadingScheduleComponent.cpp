/*
 * The timer's callback only sets a flag; OnFrame takes it back and calls the subscribers from
 * there.
 */
#include "ThreadingScheduleComponent.h"

#include "engine/ComponentType.h"

COMPONENT(ThreadingScheduleComponent);

void ThreadingScheduleComponent::SetTimeout(std::uint32_t timeout) {
    isRepeating_ = false;
    timer_.SetTimeout(timeout);
}

void ThreadingScheduleComponent::SetInterval(std::uint32_t interval, std::uint32_t offset) {
    isRepeating_ = true;
    timer_.SetTimeout(interval, offset);
}

void ThreadingScheduleComponent::OnFrame() {
    // Several ends between two frames count as one, and one without subscribers is dropped.
    if (!isTimeout_.exchange(false) || OnTimeout.IsEmpty())
        return;
    if (isRepeating_) {
        OnTimeout.Raise(*this);
    } else {
        // Stopped first, so that a handler can set a new timeout.
        timer_.Stop();
        OnTimeout.RaiseOnce(*this);
    }
}

void ThreadingScheduleComponent::TimeoutEvent::RaiseOnce(ThreadingScheduleComponent& component) {
    // Emptied before raising, so that what a handler subscribes anew stays for the next time.
    TimeoutEvent last;
    last.handlers_ = std::exchange(handlers_, nullptr);
    last.Raise(component);
}
