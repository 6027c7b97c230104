#pragma once
#include "models/accessory/AccessoryInventoryInfo.h"
#include "ui/windows/WindowBase.h"

class UIAccessoryDetailPanel;

// All of one accessory, over whatever shows it. It follows what becomes of it; a free one can only be looked at here,
// since the window behind may be using it.
class UIAccessoryDetailWindow : public WindowBase {
public:
    static void Create(const Shared<Norwend::Models::AccessoryInventoryInfo>& info);  // nothing while one is open

private:
    void OnShown() override;
    void OnInventoryUpdated();
    void OnCloseButtonClicked() { Close(); }
    Bound<UIAccessoryDetailPanel> detail{"detail"};
    BackHandler onClose_{"OnCloseButtonClicked", this, &UIAccessoryDetailWindow::OnCloseButtonClicked};
};
