/*
 * Calls a function on one thread, which sleeps until next_ or until changed_ wakes it to look
 * again. lock_ guards next_, period_ and ended_.
 */
#include "Timer.h"

namespace ThreadingTimer {

Timer::Timer(std::function<void()> onTimeout) : onTimeout_(std::move(onTimeout)), thread_([this] { Run(); }) {}

Timer::~Timer() {
    {
        const std::lock_guard lock(lock_);
        ended_ = true;
    }
    changed_.notify_one();
    thread_.join();
}

void Timer::SetTimeout(std::uint32_t timeout, std::uint32_t delay) {
    {
        const std::lock_guard lock(lock_);
        period_ = std::chrono::milliseconds(timeout);
        next_ = Clock::now() + std::chrono::milliseconds(delay);
    }
    changed_.notify_one();
}

void Timer::Stop() {
    const std::lock_guard lock(lock_);
    next_ = Clock::time_point::max();
}

void Timer::Run() {
    std::unique_lock lock(lock_);
    while (!ended_) {
        if (next_ == Clock::time_point::max()) {
            changed_.wait(lock);
        } else if (Clock::now() < next_) {
            changed_.wait_until(lock, next_);
        } else {
            // Set before the call, so a SetTimeout made meanwhile isn't overwritten; counted from
            // the due time, so delays don't add up.
            next_ = period_.count() ? next_ + period_ : Clock::time_point::max();
            // Released so that the callback itself can change the timer without a deadlock.
            lock.unlock();
            onTimeout_();
            lock.lock();
        }
    }
}

}  // namespace ThreadingTimer
