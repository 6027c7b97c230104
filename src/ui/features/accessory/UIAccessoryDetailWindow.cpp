#include "UIAccessoryDetailWindow.h"

#include "engine/ComponentType.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/features/inventory/UIAccessoryDetailPanel.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIAccessoryDetailWindow);

using Norwend::Models::ItemInventoryModel;

void UIAccessoryDetailWindow::Create(const Shared<Norwend::Models::AccessoryInventoryInfo>& info) {
    if (!WindowManager::IsActiveWindow(WindowIndex::AccessoryDetailWindow))
        WindowManager::CreateAndOpen<UIAccessoryDetailWindow>([info](UIAccessoryDetailWindow& window) {
            window.detail->IsOverOthers = true;
            window.detail->Initialize(info);
        });
}

void UIAccessoryDetailWindow::OnShown() {
    Follow(ItemInventoryModel::Get().OnInventoryUpdated, &UIAccessoryDetailWindow::OnInventoryUpdated);
}
void UIAccessoryDetailWindow::OnInventoryUpdated() {
    if (const auto now = detail->Current())
        detail->Initialize(now);
    else
        Close();
}
