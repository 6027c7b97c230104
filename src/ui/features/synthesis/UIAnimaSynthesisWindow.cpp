#include "UIAnimaSynthesisWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UIAnimaSynthesisWindow::Setup(std::uint64_t /*sourceCode*/, std::uint64_t /*destinationCode*/,
                                   eSynthesisType /*type*/) {
    NOT_BUILT("UIAnimaSynthesisWindow::Setup");
}

COMPONENT(UIAnimaSynthesisWindow);
