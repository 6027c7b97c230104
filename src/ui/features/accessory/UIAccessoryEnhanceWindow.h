#pragma once
#include "models/accessory/AccessoryInventoryInfo.h"
#include "ui/windows/PlainWindow.h"

// An accessory grows by others.
class UIAccessoryEnhanceWindow : public PlainWindow {
public:
    using Accessory = Shared<Norwend::Models::AccessoryInventoryInfo>;
    static void Create(const Accessory& accessory, const Callback<WindowBase&>& onOpen = {});
};
