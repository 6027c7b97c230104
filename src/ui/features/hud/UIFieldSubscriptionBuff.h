#pragma once
#include "core/NorwendBehaviour.h"
#include "protocol/Forward.h"

class Grid;
class UINotificationBadgeController;
class UISubscriptionBuffIcon;

// What the player's subscriptions give him: a lit icon for each boost that he has, a grey one for each that he could have.
class UIFieldSubscriptionBuff : public NorwendBehaviour {
public:
    void UpdateBadge();

private:
    using Shop = Norwend::Network::mission_protocol::shop_struct;
    using Subscriptions = std::vector<Norwend::Network::mission_protocol::subscription_data_struct>;
    void OnShown() override;
    void OnHidden() override;
    void Setup();
    void OnUpdateList(const Subscriptions&) { Setup(); }
    void OnClickSubscriptionIcon();
    void OnClickRotationBuffIcon();
    void OnShopOpened(const Shop& shop);

    Template<UISubscriptionBuffIcon> iconTemplate{"iconTemplate"};
    Bound<Grid> grid{"grid"};
    Bound<UINotificationBadgeController> badge{"badge"};
    Handler onClickSubscription_{"OnClickSubscriptionIcon", this, &UIFieldSubscriptionBuff::OnClickSubscriptionIcon},
        onClickBuff_{"OnClickRotationBuffIcon", this, &UIFieldSubscriptionBuff::OnClickRotationBuffIcon};
    std::vector<Ref<UISubscriptionBuffIcon>> iconList;
};
