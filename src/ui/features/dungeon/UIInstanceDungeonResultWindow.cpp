#include "UIInstanceDungeonResultWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UIInstanceDungeonResultWindow::Setup(const OrderedMap<std::uint64_t, std::uint32_t>&, const std::string&) {
    NOT_BUILT("UIInstanceDungeonResultWindow::Setup");
}

COMPONENT(UIInstanceDungeonResultWindow);
