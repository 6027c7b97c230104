#pragma once
#include "core/NorwendBehaviour.h"
#include "protocol/Forward.h"
#include "ui/widgets/CellList.h"

class UINotificationBadgeController;
class UISubscriptionBuffIcon;

// What the player's subscriptions give him, one icon after the other: lit for each boost that he has, grey for each
// that he could have.
class UIFieldSubscriptionBuff : public NorwendBehaviour {
public:
    void UpdateBadge();
    static bool HasNews();  // a subscription that he hasn't looked at

private:
    using Shop = Norwend::Network::mission_protocol::shop_struct;
    using Subscription = Norwend::Network::mission_protocol::subscription_data_struct;
    using Subscriptions = std::vector<Subscription>;
    void OnShown() override;
    void Setup();
    void OnUpdateList() { Setup(); }
    void OnClickSubscriptionIcon();
    void OnClickRotationBuffIcon();
    Routine ShowInTurn(std::size_t count);
    Routine OpenSubscriptions();
    void ShowSubscriptions(const Shop& shop);

    Setting<float> scrollIntervalSec{"scrollIntervalSec", 3};
    Template<UISubscriptionBuffIcon> iconTemplate{"iconTemplate"};
    Bound<SceneObject> grid{"grid"};
    Bound<UINotificationBadgeController> badge{"badge"};
    Handler onClickSubscription_{"OnClickSubscriptionIcon", this, &UIFieldSubscriptionBuff::OnClickSubscriptionIcon},
        onClickBuff_{"OnClickRotationBuffIcon", this, &UIFieldSubscriptionBuff::OnClickRotationBuffIcon};
    CellList<UISubscriptionBuffIcon> iconList;
    RoutineHandle showing_, opening_;
};
