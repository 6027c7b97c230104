#include "Background.h"

#include <condition_variable>
#include <cstdlib>
#include <deque>
#include <mutex>
#include <thread>

namespace {

class Worker {
public:
    static Worker& Get() {
        static auto* worker = new Worker;  // never deleted: whoever goes later may still ask
        return *worker;
    }

    void Add(std::function<void()> work) {
        {
            const std::lock_guard guard(lock_);
            waiting_.push_back(std::move(work));
        }
        changed_.notify_one();
    }

private:
    Worker() : thread_([this] { Run(); }) {
        std::atexit([] { Get().Stop(); });
    }

    void Stop() {
        {
            const std::lock_guard guard(lock_);
            isOver_ = true;
        }
        changed_.notify_one();
        thread_.join();
    }

    void Run() {
        std::unique_lock guard(lock_);
        for (;;) {
            changed_.wait(guard, [this] { return isOver_ || !waiting_.empty(); });
            if (isOver_)
                return;
            auto work = std::move(waiting_.front());
            waiting_.pop_front();
            guard.unlock();
            work();
            work = nullptr;
            guard.lock();
        }
    }

    std::mutex lock_;
    std::condition_variable changed_;
    std::deque<std::function<void()>> waiting_;
    bool isOver_ = false;
    std::thread thread_;  // the last one: it uses all others
};

}  // namespace

void Background::Add(std::function<void()> work) {
    Worker::Get().Add(std::move(work));
}
