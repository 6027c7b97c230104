/*
 * Hands out one shared account object through Get; its queries and the per-frame hook each go
 * straight to NOT_BUILT under their own names, and no account state is kept or read here.
 */
#include "UserInfoModel.h"

#include "engine/NotBuilt.h"

namespace Norwend::Models {

UserInfoModel& UserInfoModel::Get() {
    // Constructed on the first call; later calls return the same object.
    static UserInfoModel model;
    return model;
}
std::string UserInfoModel::Name() const {
    return NOT_BUILT("UserInfoModel::Name");
}
std::uint32_t UserInfoModel::AccountId() const {
    return NOT_BUILT("UserInfoModel::AccountId");
}
bool UserInfoModel::IsSelectedFieldAvatar(std::uint32_t) const {
    return NOT_BUILT("UserInfoModel::IsSelectedFieldAvatar");
}
std::uint32_t UserInfoModel::FieldDisplayServantSerial() const {
    return NOT_BUILT("UserInfoModel::FieldDisplayServantSerial");
}
void UserInfoModel::OnUpdateSendUserActiveState() {
    NOT_BUILT("UserInfoModel::OnUpdateSendUserActiveState");
}

}  // namespace Norwend::Models
