#pragma once
#include "ui/framework/WindowBase.h"

// Sells premium stones, and what they buy.
class UIPurchaseWindow : public WindowBase {
public:
    enum class PurchaseLineupType { Stone, Gold, Item };
    static void OpenPurchaseWindow(PurchaseLineupType type, bool isVisibleMenuButton = true,
                                   const Callback<>& onCloseButtonAction = {}, bool isFromLottery = false);
};
