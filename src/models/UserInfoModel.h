#pragma once
#include <string>

#include "engine/Ref.h"

namespace Norwend::Models {

// The player's own account.
class UserInfoModel : public Tracked {
public:
    static UserInfoModel& Get();
    std::string Name() const;
    std::uint32_t AccountId() const;  // 0 before the player is known
    bool IsSelectedFieldAvatar(std::uint32_t serial) const;
    std::uint32_t FieldDisplayServantSerial() const;
    void OnUpdateSendUserActiveState();  // every frame of a connection
};

}  // namespace Norwend::Models
