#include "RemainingTimeControl.h"

#include "engine/Time.h"

namespace Norwend::Zoz {

void RemainingTimeControl::Set(std::uint64_t completeTime, std::uint64_t totalSeconds) {
    if (completeTime)
        TotalSeconds = totalSeconds;
    Set(GameTime(completeTime));
}
void RemainingTimeControl::Set(GameTime completeTime) {
    RecvTime = completeTime ? completeTime : GameTime();
    UpdateTime();
}

void RemainingTimeControl::UpdateTime() {
    const double remaining = GetRemainingTime();
    elapsedTime_ = remaining < 0 ? -1 : 0;
    OnUpdate(remaining);
}
void RemainingTimeControl::Update() {
    if (elapsedTime_ < 0)
        return;
    elapsedTime_ += Time::Delta();
    if (elapsedTime_ >= DisplayUpdateTime)
        UpdateTime();
}

}  // namespace Norwend::Zoz
