#include "UIAnimaSynthesisWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UIAnimaSynthesisWindow::Setup(std::uint64_t /*sourceCode*/, std::uint64_t /*destinationCode*/,
                                   eSynthesisType type) {
    synthesisType_ = type;
    NOT_BUILT("UIAnimaSynthesisWindow::Setup");
}
void UIAnimaSynthesisWindow::UpdateResultItem(std::uint64_t /*newSourceCode*/) {
    NOT_BUILT("UIAnimaSynthesisWindow::UpdateResultItem");
}

COMPONENT(UIAnimaSynthesisWindow);
