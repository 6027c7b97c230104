#pragma once
#include "UIEnigmaOrder.h"
#include "engine/Ptr.h"

class UINotificationBadgeController;

// On the field's display: the task that the player follows. A tap shows all of them.
class UIEnigmaOrderFeed : public UIEnigmaOrderBase {
private:
    void OnShown() override;
    void OnFrame() override;
    void OnUpdateActiveEnigmaOrder(Ptr<const Order> order);
    void SetBadge(bool isAcceptedTimeLimitOrder);
    void OnClickFeed();

    Bound<SceneObject> enigmaOrderRoot{"enigmaOrderRoot"}, targetInfo{"targetInfo"};  // which needs the room
    Bound<UINotificationBadgeController> badgeController{"badgeController"};
    Handler onClickFeed_{"OnClickFeed", this, &UIEnigmaOrderFeed::OnClickFeed};
};
