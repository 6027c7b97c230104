#pragma once
#include "models/accessory/AccessoryInventoryInfo.h"
#include "ui/windows/WindowBase.h"

class UIAccessoryDetailPanel;

// All of one accessory, over whatever shows it.
class UIAccessoryDetailWindow : public WindowBase {
public:
    static void Create(const Shared<Norwend::Models::AccessoryInventoryInfo>& info);  // nothing while one is open

private:
    void OnCloseButtonClicked() { Close(); }
    Bound<UIAccessoryDetailPanel> detail{"detail"};
    BackHandler onClose_{"OnCloseButtonClicked", this, &UIAccessoryDetailWindow::OnCloseButtonClicked};
};
