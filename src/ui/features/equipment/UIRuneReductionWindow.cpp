#include "UIRuneReductionWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UIRuneReductionWindow::Setup(const std::map<std::uint64_t, std::uint32_t>&) {
    NOT_BUILT("UIRuneReductionWindow::Setup");
}

COMPONENT(UIRuneReductionWindow);
