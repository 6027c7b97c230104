#include "UICommonSynthesisSelectResultWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UICommonSynthesisSelectResultWindow::Setup(std::uint32_t /*rarity*/, std::uint64_t /*groupId*/,
                                                std::optional<std::uint32_t> /*partsCategory*/) {
    NOT_BUILT("UICommonSynthesisSelectResultWindow::Setup");
}

COMPONENT(UICommonSynthesisSelectResultWindow);
