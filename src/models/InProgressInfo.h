#pragma once
#include "core/GameTime.h"

namespace Norwend::Models {

// Something that a facility is busy with for a while, in milliseconds of the server's time. Once it has been found
// complete it stays so, whatever the server tells later.
class InProgressInfo {
public:
    std::uint64_t StartedAt = 0, ExpiredAt = 0;

    bool IsComplete() const {
        isComplete_ = isComplete_ || GameTime(ExpiredAt) < GameTime::Now();
        return isComplete_;
    }

private:
    mutable bool isComplete_ = false;
};

}  // namespace Norwend::Models
