#pragma once
#include "engine/Ref.h"

namespace Norwend::Models {

// The player's own account.
class UserInfoModel : public Tracked {
public:
    static UserInfoModel& Get();
    void OnUpdateSendUserActiveState();  // every frame of a connection
};

}  // namespace Norwend::Models
