#include "MarkedPortrait.h"

#include "art/Icons.h"
#include "engine/ComponentType.h"
#include "models/login/UserInfoModel.h"
#include "ui/widgets/PlayersFaces.h"

COMPONENT(MarkedPortrait);

void MarkedPortrait::Mark(const Component& icon, std::uint32_t accountId) {
    auto& mark = icon.GetObject().Require<MarkedPortrait>();
    mark.accountId_ = accountId;
    mark.SetEnabled(accountId != Norwend::Models::UserInfoModel::Get().AccountId);
}
void MarkedPortrait::Mark(const Component& icon, const std::string& name) {
    const auto& user = Norwend::Models::UserInfoModel::Get();
    Mark(icon, name == user.Name ? user.AccountId : 0);
}
void MarkedPortrait::MarkLooks(const Component& icons) {
    auto& mark = icons.GetObject().Require<MarkedPortrait>();
    mark.isLook_ = true;
    mark.SetEnabled(true);
}
void MarkedPortrait::MarkOwn(const Component& icons) {
    icons.GetObject().Require<MarkedPortrait>().SetEnabled(false);
}
Shared<Texture> MarkedPortrait::Of(const Component& picture, const Shared<Texture>& own) {
    const auto* mark = picture.GetObject().FindAbove<MarkedPortrait>();
    if (!mark || !mark->IsEnabled())
        return own;
    return mark->isLook_ ? Icons::InItsClothes(own)
                         : Icons::OfOther(own, Norwend::Zoz::PlayersFaces::Get().Of(mark->accountId_));
}
