#pragma once
#include <chrono>
#include <thread>

// Waits for other threads, as long as a busy machine may need, and takes a step of the game meanwhile:
//
//     ASSERT_TRUE(WaitFor([&] { return request.IsDone(); }, [&] { Frames(); }));
template <class Condition, class Step>
bool WaitFor(Condition condition, Step step) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::minutes(1);
    while (!condition()) {
        if (std::chrono::steady_clock::now() >= end)
            return false;
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        step();
    }
    return true;
}
template <class Condition>
bool WaitFor(Condition condition) {
    return WaitFor(condition, [] {});
}
