#include "UIItemSynthesisWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UIItemSynthesisWindow::SetupUpward(std::uint64_t /*itemCode*/, std::optional<WindowIndex> /*previousWindow*/) {
    NOT_BUILT("UIItemSynthesisWindow::SetupUpward");
}
void UIItemSynthesisWindow::SetupGenerate(std::uint64_t /*itemCode*/, std::optional<WindowIndex> /*previousWindow*/) {
    NOT_BUILT("UIItemSynthesisWindow::SetupGenerate");
}
void UIItemSynthesisWindow::ClearAll() {
    NOT_BUILT("UIItemSynthesisWindow::ClearAll");
}

COMPONENT(UIItemSynthesisWindow);
