#include "PhoneThread.h"

#include <condition_variable>
#include <map>
#include <mutex>
#include <thread>

#include "engine/Log.h"

namespace {

using Clock = std::chrono::steady_clock;

// Lives as long as the process: a job may be under way at the end.
class Worker {
public:
    static Worker& Get() {
        static auto* worker = new Worker;
        return *worker;
    }
    void Add(Clock::time_point when, std::function<void()> job) {
        const std::lock_guard guard(lock_);
        jobs_.emplace(when, std::move(job));
        changed_.notify_one();
    }

private:
    Worker() {
        std::thread([this] {
            for (;;)
                try {
                    Take()();
                } catch (...) {
                    Log::Caught("phone");
                }
        }).detach();
    }
    std::function<void()> Take() {
        std::unique_lock guard(lock_);
        while (jobs_.empty() || jobs_.begin()->first > Clock::now())
            if (jobs_.empty())
                changed_.wait(guard);
            else
                changed_.wait_until(guard, Clock::time_point(jobs_.begin()->first));
        return std::move(jobs_.extract(jobs_.begin()).mapped());
    }

    std::mutex lock_;
    std::condition_variable changed_;
    std::multimap<Clock::time_point, std::function<void()>> jobs_;  // those of one moment in the order they came
};

}  // namespace

void Phone::Do(std::function<void()> job) {
    Worker::Get().Add(Clock::now(), std::move(job));
}
void Phone::DoLater(std::chrono::milliseconds delay, std::function<void()> job) {
    Worker::Get().Add(Clock::now() + delay, std::move(job));
}
