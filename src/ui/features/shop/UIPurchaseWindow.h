#pragma once
#include "ui/windows/PlainWindow.h"

// Sells premium stones, and what they buy.
class UIPurchaseWindow : public PlainWindow {
public:
    enum class PurchaseLineupType { Stone, Gold, Item };
    static void OpenPurchaseWindow(PurchaseLineupType type, bool isVisibleMenuButton = true,
                                   const Callback<>& onCloseButtonAction = {}, bool isFromLottery = false);
};
