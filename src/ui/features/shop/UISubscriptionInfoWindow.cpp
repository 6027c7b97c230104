#include "UISubscriptionInfoWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UISubscriptionInfoWindow::Setup(const Subscriptions&,
                                     const std::vector<Ptr<const NorwendData::ShopTabLineUpItemData>>&) {
    NOT_BUILT("UISubscriptionInfoWindow::Setup");
}

COMPONENT(UISubscriptionInfoWindow);
