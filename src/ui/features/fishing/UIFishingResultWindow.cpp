#include "UIFishingResultWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UIFishingResultWindow::Setup(
    std::uint32_t /*result*/, const Fish& /*newFish*/, const Fish& /*oldFish*/,
    const std::vector<Norwend::Network::mission_protocol::stack_item_struct>& /*rewards*/,
    const std::vector<std::uint32_t>& /*achievements*/, std::uint64_t /*expBefore*/, std::uint64_t /*expAfter*/) {
    NOT_BUILT("UIFishingResultWindow::Setup");
}

COMPONENT(UIFishingResultWindow);
