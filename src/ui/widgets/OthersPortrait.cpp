#include "OthersPortrait.h"

#include "engine/ComponentType.h"
#include "models/login/UserInfoModel.h"

COMPONENT(OthersPortrait);

void OthersPortrait::Mark(const Component& icon, std::uint32_t accountId) {
    icon.GetObject().Require<OthersPortrait>().SetEnabled(accountId != Norwend::Models::UserInfoModel::Get().AccountId);
}
bool OthersPortrait::Is(const Component& picture) {
    const auto* mark = picture.GetObject().FindAbove<OthersPortrait>();
    return mark && mark->IsEnabled();
}
