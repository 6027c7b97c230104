/*
 * Steps the waiting creation routines in turn, as many per frame as the budget allows, and lets
 * them pause after something was made.
 */
#include "CreationQueue.h"

#include <algorithm>

#include "core/FrameBudget.h"
#include "engine/Time.h"

namespace Norwend::Zoz {

static constexpr float cLoadIntervalSeconds = 0.5f;

bool CreationQueue::Contains(std::uint32_t objectId) const {
    return std::any_of(waiting_.begin(), waiting_.end(),
                       [=](const Entry& one) { return one.objectId == objectId && one.routine.IsRunning(); });
}
void CreationQueue::Add(std::uint32_t objectId, Routine routine) {
    waiting_.push_back({objectId, HeldRoutine(std::move(routine))});
}
// The entry stays in the deque until Step drops it, so the order holds even if a routine calls
// this during a Step. Contains therefore asks for running ones.
void CreationQueue::Remove(std::uint32_t objectId) {
    for (auto& one : waiting_)
        if (one.objectId == objectId)
            one.routine.Stop();
}
void CreationQueue::Clear() {
    for (auto& one : waiting_)
        one.routine.Stop();
    pause_ = untilTurn_ = 0;
}

bool CreationQueue::TakeTurn() {
    if (untilTurn_ > 0)
        return false;
    untilTurn_ = cLoadIntervalSeconds;
    return true;
}

void CreationQueue::Step() {
    pause_ -= Time::Delta();
    untilTurn_ -= Time::Delta();
    if (waiting_.empty() || pause_ > 0)
        return;
    FrameBudget budget;
    // Each routine gets at most one step per frame, and going to the back lets the next frame
    // begin with those not yet reached. A spent budget leaves hasMade_ set, so the pause waits for
    // a pass that isn't cut short.
    for (std::size_t left = waiting_.size(); left > 0; --left) {
        waiting_.front().routine.Step();
        if (waiting_.front().routine.IsRunning())
            waiting_.push_back(std::move(waiting_.front()));
        waiting_.pop_front();
        if (budget.IsSpent())
            return;  // the next ones go on in the next frame
    }
    if (std::exchange(hasMade_, false))
        pause_ = cLoadIntervalSeconds;
}

}  // namespace Norwend::Zoz
