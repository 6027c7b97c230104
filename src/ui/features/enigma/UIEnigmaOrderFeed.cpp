/*
 * Keeps one order on the display in step with the model. OnShown subscribes to two events of the
 * model and fills in the present state, later events refill the text or the badge, and OnFrame
 * decides whether the whole is visible.
 */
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
    // The event tells of later changes, so the current order is put in by hand.
    OnUpdateActiveEnigmaOrder(model.TargetEnigmaOrder());
    model.UpdateAcceptedTimeLimitEnigmaOrder();
}
void UIEnigmaOrderFeed::OnFrame() {
    auto& model = EnigmaModel::Get();
    const bool isShown = model.IsNowEnigmaMode() && model.TargetEnigmaOrder() && !targetInfo->IsActiveInHierarchy();
    // This runs each frame; only a change of visibility goes on to the badge update.
    if (isShown == enigmaOrderRoot->IsActive())
        return;
    enigmaOrderRoot->SetActive(isShown);
    model.UpdateAcceptedTimeLimitEnigmaOrder();  // before, its mark isn't there
}
void UIEnigmaOrderFeed::OnUpdateActiveEnigmaOrder(Ptr<const Order> order) {
    // Without an order the old text stays; OnFrame hides the root then.
    if (order)
        Setup(*order);
}
void UIEnigmaOrderFeed::SetBadge(bool isAcceptedTimeLimitOrder) {
    badgeController->SetVisible(isAcceptedTimeLimitOrder);
}
void UIEnigmaOrderFeed::OnClickFeed() {
    WindowManager::CreateAndOpen<UIEnigmaOrderListWindow>([](UIEnigmaOrderListWindow& window) { window.Setup(); });
}
