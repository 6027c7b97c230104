#include "UserInfoModel.h"

#include "engine/NotBuilt.h"

namespace Norwend::Models {

UserInfoModel& UserInfoModel::Get() {
    static UserInfoModel model;
    return model;
}
void UserInfoModel::OnUpdateSendUserActiveState() {
    NOT_BUILT("UserInfoModel::OnUpdateSendUserActiveState");
}

}  // namespace Norwend::Models
