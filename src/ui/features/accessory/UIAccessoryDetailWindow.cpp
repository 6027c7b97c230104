#include "UIAccessoryDetailWindow.h"

#include "engine/ComponentType.h"
#include "ui/features/inventory/UIAccessoryDetailPanel.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIAccessoryDetailWindow);

void UIAccessoryDetailWindow::Create(const Shared<Norwend::Models::AccessoryInventoryInfo>& info) {
    if (!WindowManager::IsActiveWindow(WindowIndex::AccessoryDetailWindow))
        WindowManager::CreateAndOpen<UIAccessoryDetailWindow>(
            WindowIndex::AccessoryDetailWindow, {},
            [info](UIAccessoryDetailWindow& window) { window.detail->Initialize(info); });
}
