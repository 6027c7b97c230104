#include "UIShopAnnounceWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UIShopAnnounceWindow::Setup(const NorwendData::ShopTabLineUpItemData&) {
    NOT_BUILT("UIShopAnnounceWindow::Setup");
}

COMPONENT(UIShopAnnounceWindow);
