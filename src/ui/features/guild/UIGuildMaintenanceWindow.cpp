#include "UIGuildMaintenanceWindow.h"

#include "UIGuildMaintenance.h"
#include "engine/ComponentType.h"

COMPONENT(UIGuildMaintenanceWindow);

void UIGuildMaintenanceWindow::Open() {
    WindowBase::Open();
    uiGuildMaintenance->OnClickCloseAction = {this, &UIGuildMaintenanceWindow::OnClickClose};
    uiGuildMaintenance->Setup();
    ClosePreviousWindow();
}
void UIGuildMaintenanceWindow::OnClickClose() {
    Close();
    OpenPreviousWindow();
}
void UIGuildMaintenanceWindow::Close() {
    WindowBase::Close();
    ClearAction();
}
