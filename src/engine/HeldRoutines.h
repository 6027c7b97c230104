#pragma once
#include <memory>

#include "Routine.h"

// Routines that their owner steps together, in the order in which they came. Each may start others, or end all of them.
class HeldRoutines {
public:
    void Run(Routine routine) { running_.push_back(std::make_shared<HeldRoutine>(std::move(routine))); }
    void Step() {
        for (std::size_t i = 0; i < running_.size(); ++i) {
            const auto one = running_[i];
            one->Step();
        }
        std::erase_if(running_, [](const auto& one) { return !one->IsRunning(); });
    }
    void Stop() { running_.clear(); }

private:
    std::vector<std::shared_ptr<HeldRoutine>> running_;
};
