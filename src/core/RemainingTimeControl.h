#pragma once
#include "core/ServerPeriod.h"
#include "engine/Callback.h"

namespace Norwend::Zoz {

// Counts down to a point of the server's clock and tells the rest once in a while, until the time is over. Whoever owns
// it calls Update in each frame.
class RemainingTimeControl : public Tracked {
public:
    using Report = Callback<double>;  // seconds; less than 0 when it is over

    void Init(const Report& onUpdate, float displayUpdateTime = 1) {
        OnUpdate = onUpdate;
        DisplayUpdateTime = displayUpdateTime;
    }
    void Set(std::uint64_t completeTime, std::uint64_t totalSeconds);  // the server's time; 0: it is over
    void Set(GameTime completeTime);
    void Update();

    double GetRemainingTime() const { return ServerPeriod{0, RecvTime.ConvertToServerTime()}.SecondsLeft(); }
    double GetOverTime() const { return -GetRemainingTime(); }
    bool IsComplete() const { return GetRemainingTime() <= 0; }

    Report OnUpdate;
    float DisplayUpdateTime = 1;  // seconds between two reports
    GameTime RecvTime;            // when it is over
    std::uint64_t TotalSeconds = 0;

private:
    void UpdateTime();
    float elapsedTime_ = -1;  // since the last report; negative while it stands still
};

}  // namespace Norwend::Zoz
