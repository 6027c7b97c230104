#pragma once
#include <chrono>
#include <utility>

// For work that may take several frames: spent once another piece as large as the last one would take more of this
// frame than nobody notices.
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
    bool IsSpent() {
        const auto before = std::exchange(last_, Clock::now());
        return last_ - begin_ + (last_ - before) > std::chrono::milliseconds(8);
    }

private:
    using Clock = std::chrono::steady_clock;
    Clock::time_point begin_ = Clock::now(), last_ = begin_;
};
