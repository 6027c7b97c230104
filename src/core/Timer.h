#pragma once
#include <condition_variable>
#include <cstdint>
#include <functional>
#include <mutex>
#include <thread>

namespace ThreadingTimer {

// Calls back on a thread of its own, whatever the frames do: what it calls may only set an atomic flag or the like.
class Timer {
public:
    explicit Timer(std::function<void()> onTimeout);
    ~Timer();
    Timer(const Timer&) = delete;

    // Milliseconds to the first call and from then on between two; without a period there is only one call.
    void SetTimeout(std::uint32_t timeout) { SetTimeout(timeout, timeout); }
    void SetTimeout(std::uint32_t timeout, std::uint32_t delay);
    void Stop();

private:
    using Clock = std::chrono::steady_clock;
    void Run();

    const std::function<void()> onTimeout_;
    std::mutex lock_;
    std::condition_variable changed_;
    Clock::time_point next_ = Clock::time_point::max();
    std::chrono::milliseconds period_{0};
    bool ended_ = false;
    std::thread thread_;
};

}  // namespace ThreadingTimer
