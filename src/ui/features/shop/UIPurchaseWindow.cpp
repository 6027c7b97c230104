#include "UIPurchaseWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UIPurchaseWindow::OpenPurchaseWindow(PurchaseLineupType /*type*/, bool /*isVisibleMenuButton*/,
                                          const Callback<>& /*onCloseButtonAction*/, bool /*isFromLottery*/) {
    NOT_BUILT("UIPurchaseWindow::OpenPurchaseWindow");
}

COMPONENT(UIPurchaseWindow);
