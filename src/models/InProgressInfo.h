#pragma once
#include "core/ServerPeriod.h"

namespace Norwend::Models {

// Something that a facility is busy with for a while. Once it has been found complete it stays so, whatever the server
// tells later.
class InProgressInfo : public ServerPeriod {
public:
    bool IsComplete() const {
        isComplete_ = isComplete_ || IsOver();
        return isComplete_;
    }

private:
    mutable bool isComplete_ = false;
};

}  // namespace Norwend::Models
