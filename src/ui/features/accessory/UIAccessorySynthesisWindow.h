#pragma once
#include "models/accessory/AccessoryInventoryInfo.h"
#include "ui/windows/PlainWindow.h"

// Several accessories become one of another group.
class UIAccessorySynthesisWindow : public PlainWindow {
public:
    using Accessory = Shared<Norwend::Models::AccessoryInventoryInfo>;
    void Setup(const Accessory& accessory);
};
