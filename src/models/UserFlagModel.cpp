#include "UserFlagModel.h"

#include "engine/NotBuilt.h"

namespace Norwend::Models {

std::int64_t UserFlagCategory::GetValue(std::uint64_t) const {
    return NOT_BUILT("UserFlagCategory::GetValue");
}
bool UserFlagCategory::GetFlag(std::string_view) const {
    return NOT_BUILT("UserFlagCategory::GetFlag");
}
Ptr<UserFlagCategory> UserFlagModel::GetCategory(std::string_view) {
    return NOT_BUILT("UserFlagModel::GetCategory");
}
Ptr<UserFlagCategory> UserFlagModel::GetCategory(std::uint64_t) {
    return NOT_BUILT("UserFlagModel::GetCategory");
}

}  // namespace Norwend::Models
