#include "UIEventInfoWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIEventInfoWindow);

void UIEventInfoWindow::OpenFor(std::uint32_t code) {
    WindowManager::CreateAndOpen<UIEventInfoWindow>(WindowIndex::EventInfo, {},
                                                    [code](UIEventInfoWindow& window) { window.Setup(code); });
}

void UIEventInfoWindow::Setup(std::uint32_t) {
    NOT_BUILT("UIEventInfoWindow::Setup");
}
