#include "UIEnigmaOrderFeed.h"

#include "UIEnigmaOrderListWindow.h"
#include "engine/ComponentType.h"
#include "models/enigma/EnigmaModel.h"
#include "ui/widgets/Badges.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIEnigmaOrderFeed);

using Norwend::Models::EnigmaModel;

void UIEnigmaOrderFeed::OnShown() {
    auto& model = EnigmaModel::Get();
    Follow(model.OnUpdateActiveEnigmaOrder, &UIEnigmaOrderFeed::OnUpdateActiveEnigmaOrder);
    Follow(model.OnUpdateAcceptedTimeLimitEnigmaOrder, &UIEnigmaOrderFeed::SetBadge);
    OnUpdateActiveEnigmaOrder(model.TargetEnigmaOrder());
    model.UpdateAcceptedTimeLimitEnigmaOrder();
}
void UIEnigmaOrderFeed::OnFrame() {
    const auto& model = EnigmaModel::Get();
    enigmaOrderRoot->SetActive(model.IsNowEnigmaMode() && model.TargetEnigmaOrder() &&
                               !targetInfo->IsActiveInHierarchy());
}
void UIEnigmaOrderFeed::OnUpdateActiveEnigmaOrder(Ptr<const Order> order) {
    if (order)
        Setup(*order);
}
void UIEnigmaOrderFeed::SetBadge(bool isAcceptedTimeLimitOrder) {
    badgeController->SetVisible(isAcceptedTimeLimitOrder);
}
void UIEnigmaOrderFeed::OnClickFeed() {
    WindowManager::CreateAndOpen<UIEnigmaOrderListWindow>([](UIEnigmaOrderListWindow& window) { window.Setup(); });
}
