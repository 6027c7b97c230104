#include "UIEventWarpWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"
#include "ui/windows/WindowManager.h"

void UIEventWarpWindow::OpenEventWarpWindow(std::uint32_t, bool, std::optional<std::uint32_t>) {
    NOT_BUILT("UIEventWarpWindow::SetUp");
    WindowManager::CreateAndOpen(WindowIndex::EventWarpWindow);
}

COMPONENT(UIEventWarpWindow);
