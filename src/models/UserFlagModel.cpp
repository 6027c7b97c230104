/*
 * Finds the account's numbers in two steps, first the category, then the index in it; the
 * categories lie in one map that all callers share.
 */
#include "UserFlagModel.h"

#include "core/Instances.h"
#include "engine/NotBuilt.h"

namespace Norwend::Models {

// An index that isn't there reads as 0, so its bits read as not set.
std::int64_t UserFlagCategory::GetValue(std::uint64_t index) const {
    const auto flag = Flags.find(index);
    return flag == Flags.end() ? 0 : flag->second;
}
bool UserFlagCategory::GetFlag(std::string_view) const {
    return NOT_BUILT("UserFlagCategory::GetFlag");
}
Ptr<UserFlagCategory> UserFlagModel::GetCategory(std::string_view) {
    return NOT_BUILT("UserFlagModel::GetCategory");
}
Ptr<UserFlagCategory> UserFlagModel::GetCategory(std::uint64_t category) {
    static auto& categories = Instances::Slot<std::map<std::uint64_t, UserFlagCategory>>();
    // The entries of a std::map don't move, so this pointer stays good when other categories are
    // added.
    return &categories[category];
}

}  // namespace Norwend::Models
