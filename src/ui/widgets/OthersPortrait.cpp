#include "OthersPortrait.h"

#include "engine/ComponentType.h"
#include "models/login/UserInfoModel.h"

COMPONENT(OthersPortrait);

void OthersPortrait::Mark(const Component& icon, std::uint32_t accountId) {
    auto& mark = icon.GetObject().Require<OthersPortrait>();
    mark.accountId_ = accountId;
    mark.SetEnabled(accountId != Norwend::Models::UserInfoModel::Get().AccountId);
}
void OthersPortrait::Mark(const Component& icon, const std::string& name) {
    const auto& user = Norwend::Models::UserInfoModel::Get();
    Mark(icon, name == user.Name ? user.AccountId : 0);
}
std::optional<std::uint32_t> OthersPortrait::AccountOf(const Component& picture) {
    const auto* mark = picture.GetObject().FindAbove<OthersPortrait>();
    return mark && mark->IsEnabled() ? std::optional(mark->accountId_) : std::nullopt;
}
