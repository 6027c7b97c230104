#include "UIInventoryWindowBase.h"

#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIInventoryWindowBase);

void UIInventoryWindowBase::ShowInventory(InventoryWindowCategory category, InventoryTabType type,
                                          const ShowInventoryOptions& options) {
    const auto tutorial = WindowManager::GetWindow(WindowIndex::TutorialControl);
    const bool isAdvanced = Norwend::Zoz::Config::GetGameConfig().IsShowInventoryAdvancedMode.value() &&
                            CanSwitchAdvancedMode(type) && !(tutorial && tutorial->IsOpen());
    WindowManager::PerformedToCreateAndWindow<UIInventoryWindowBase>(
        [=](UIInventoryWindowBase& window) {
            window.Open();
            options.onPreSetup(window);
            window.Setup(category, false, options.resetAllTab);
            window.ToggleTab(type, options.executeToggleEvent);
            if (options.showItemCode)
                window.SelectItem(*options.showItemCode);
            options.onInventoryOpen(window);
        },
        isAdvanced ? WindowIndex::AdvancedInventoryWindow : WindowIndex::InventoryWindow);
}

void UIInventoryWindowBase::Setup(InventoryWindowCategory /*category*/, bool /*isFromNorwendExteriorEdit*/,
                                  bool /*resetAllTab*/) {
    NOT_BUILT("UIInventoryWindowBase::Setup");
}
void UIInventoryWindowBase::ToggleTab(InventoryTabType /*type*/, bool /*executeToggleEvent*/) {
    NOT_BUILT("UIInventoryWindowBase::ToggleTab");
}
void UIInventoryWindowBase::ShowInventoryByTab(InventoryTabType /*type*/, bool /*updateButtons*/) {
    NOT_BUILT("UIInventoryWindowBase::ShowInventoryByTab");
}
void UIInventoryWindowBase::ShowAllTabs(InventoryWindowCategory /*category*/) {
    NOT_BUILT("UIInventoryWindowBase::ShowAllTabs");
}
void UIInventoryWindowBase::ShowOnlySpecifiedTab(const std::vector<InventoryTabType>& /*types*/) {
    NOT_BUILT("UIInventoryWindowBase::ShowOnlySpecifiedTab");
}
UIInventoryWindowBase::InventoryTabType UIInventoryWindowBase::CurrentTabType() const {
    return NOT_BUILT("UIInventoryWindowBase::CurrentTabType");
}
UIInventoryWindowBase::InventoryWindowCategory UIInventoryWindowBase::CurrentCategory() const {
    return NOT_BUILT("UIInventoryWindowBase::CurrentCategory");
}
UIInventoryWindowBase::InventoryTabType UIInventoryWindowBase::CodeToBelongTab(std::uint64_t /*itemCode*/) {
    return NOT_BUILT("UIInventoryWindowBase::CodeToBelongTab");
}
void UIInventoryWindowBase::SelectItem(std::uint64_t /*code*/) {
    NOT_BUILT("UIInventoryWindowBase::SelectItem");
}
