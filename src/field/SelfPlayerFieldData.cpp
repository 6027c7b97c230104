/*
 * Reads the account id from the user model at each call and stores no copy.
 */
#include "SelfPlayerFieldData.h"

#include "models/UserInfoModel.h"

namespace Norwend::Zoz {

std::uint32_t SelfPlayerFieldData::AccountID() const {
    return Models::UserInfoModel::Get().AccountId;
}

}  // namespace Norwend::Zoz
