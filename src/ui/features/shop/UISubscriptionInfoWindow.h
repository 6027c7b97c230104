#pragma once
#include "engine/Ptr.h"
#include "protocol/Forward.h"
#include "ui/windows/PlainWindow.h"

namespace NorwendData {
struct ShopTabLineUpItemData;
}

// The player's subscriptions, and those on sale.
class UISubscriptionInfoWindow : public PlainWindow {
public:
    using Subscriptions = std::vector<Norwend::Network::mission_protocol::subscription_data_struct>;
    void Setup(const Subscriptions& subscriptions,
               const std::vector<Ptr<const NorwendData::ShopTabLineUpItemData>>& purchasable);
};
