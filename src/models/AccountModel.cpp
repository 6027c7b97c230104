/*
 * Holds the one AccountModel, which is made on the first call of Get.
 */
#include "AccountModel.h"

#include "engine/NotBuilt.h"

namespace Norwend::Models {

AccountModel& AccountModel::Get() {
    static AccountModel model;
    return model;
}
std::uint32_t AccountModel::SelectedWorldId() const {
    return NOT_BUILT("AccountModel::SelectedWorldId");
}

}  // namespace Norwend::Models
