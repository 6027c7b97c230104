#pragma once
#include "ui/windows/WindowBase.h"

class UIGuildMaintenance;

// The guild's settings without its other tabs.
class UIGuildMaintenanceWindow : public WindowBase {
public:
    void Open() override;
    void Close() override;

private:
    void OnClickClose();
    Bound<UIGuildMaintenance> uiGuildMaintenance{"uiGuildMaintenance"};
    BackHandler onClickClose_{"OnClickClose", this, &UIGuildMaintenanceWindow::OnClickClose};
};
