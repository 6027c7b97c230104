#pragma once
#include <limits>

#include "Routine.h"

// How routines wait for what happens elsewhere:
//
//     co_await Until([&] { return isOver_; });
//     if (!co_await Until([&] { return isAnswered_; }, 30))
//         ...  // not within 30 seconds
//
// They go on as soon as the condition holds: at once, or in a later frame. What others may never do, such as a server's
// answer, has a limit, in real time. Capture [&] or [this]: the routine itself holds what the condition looks at.

// Owns the callbacks that a routine waits for: with the routine they fall silent, whoever still has them.
//
//     bool isThere = false;
//     const Waiter waiter;
//     Load(path, {&waiter, [&] { isThere = true; }});
//     co_await Until([&] { return isThere; });
struct Waiter : Tracked {};

Routine AwaitCondition(bool (*holds)(void* condition), void* condition, double seconds);

template <class F>
class UntilWait {
public:
    UntilWait(F isTrue, double seconds) : isTrue_(isTrue), seconds_(seconds) {}
    UntilWait(const UntilWait&) = delete;
    bool await_ready() { return holds_ = isTrue_(); }
    void await_suspend(Routine::Handle waiting) noexcept {
        const auto holds = [](void* self) {
            auto& wait = *static_cast<UntilWait*>(self);
            return wait.holds_ = wait.isTrue_();
        };
        loop_.child = AwaitCondition(holds, this, seconds_).Release();
        auto& loop = loop_.child.promise();  // it looks at what belongs to the same object
        loop.self_ = waiting.promise().self_;
        loop.hasSelf = waiting.promise().hasSelf;
        loop_.await_suspend(waiting);
    }
    bool await_resume() {
        if (loop_.child)
            loop_.await_resume();
        return holds_;
    }

private:
    F isTrue_;
    double seconds_;
    bool holds_ = false;
    Routine::Await loop_{};
};

template <class F>
UntilWait<F> Until(F isTrue, double seconds = std::numeric_limits<double>::infinity()) {
    static_assert(std::is_trivially_destructible_v<F>, "capture [&] or [this]");
    return {isTrue, seconds};
}
