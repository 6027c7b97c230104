#pragma once
#include "models/accessory/AccessoryInventoryInfo.h"
#include "ui/windows/PlainWindow.h"

// Makes one accessory of two, with abilities of both.
class UIAccessoryCompositionWindow : public PlainWindow {
public:
    using Accessory = Shared<Norwend::Models::AccessoryInventoryInfo>;
    static void Create(const Accessory& accessory, const Callback<WindowBase&>& onOpen = {});
};
