#pragma once
#include "engine/Ref.h"

namespace Norwend::Models {

// The login, and the world and account that it leads to.
class AccountModel : public Tracked {
public:
    static AccountModel& Get();
    std::uint32_t SelectedWorldId() const;  // 0 before one is chosen
};

}  // namespace Norwend::Models
