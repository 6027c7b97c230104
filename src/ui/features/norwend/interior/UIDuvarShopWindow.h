#pragma once
#include "ui/windows/WindowBase.h"

// The salesman has two things at once: his own shop, and a lottery.
class UIDuvarShopWindow : public WindowBase {
    void OnClickGacha();
    void OnClickListingShop();
    void OnClickClose() { Close(); }
    Handler onGacha_{"OnClickGacha", this, &UIDuvarShopWindow::OnClickGacha},
        onShop_{"OnClickListingShop", this, &UIDuvarShopWindow::OnClickListingShop};
    BackHandler onClose_{"OnClickClose", this, &UIDuvarShopWindow::OnClickClose};
};
