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
//             budget = FrameBudget();
//         }
//     }
class FrameBudget {
public:
    explicit FrameBudget(int milliseconds = 8) : whole_(milliseconds) {}
    bool IsSpent() {
        if (piecesPerFrame)
            return ++pieces_ >= piecesPerFrame;
        const auto before = std::exchange(last_, Clock::now());
        return last_ - begin_ + (last_ - before) > whole_;
    }

    // Not 0: what a frame has time for, however busy the machine is. For tests.
    static inline int piecesPerFrame = 0;

private:
    using Clock = std::chrono::steady_clock;
    std::chrono::milliseconds whole_;
    Clock::time_point begin_ = Clock::now(), last_ = begin_;
    int pieces_ = 0;
};
