#include "UIPurchaseWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"
#include "ui/windows/WindowManager.h"

void UIPurchaseWindow::OpenPurchaseWindow(PurchaseLineupType /*type*/, bool /*isVisibleMenuButton*/,
                                          const Callback<>& /*onCloseButtonAction*/, bool /*isFromLottery*/) {
    NOT_BUILT("UIPurchaseWindow::OpenPurchaseWindow");
    WindowManager::CreateAndOpen(WindowIndex::PurchaseWindow);
}

COMPONENT(UIPurchaseWindow);
