#pragma once
#include <chrono>

// For work that may take several frames: spent once it has taken as much of this one as nobody notices.
//
//     FrameBudget budget;
//     for (const auto& one : many) {
//         Make(one);
//         if (budget.IsSpent()) {
//             co_await NextFrame();
//             budget = {};
//         }
//     }
class FrameBudget {
public:
    bool IsSpent() const { return Clock::now() - begin_ > std::chrono::milliseconds(8); }

private:
    using Clock = std::chrono::steady_clock;
    Clock::time_point begin_ = Clock::now();
};
