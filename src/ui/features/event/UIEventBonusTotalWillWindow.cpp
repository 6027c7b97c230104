#include "UIEventBonusTotalWillWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(UIEventBonusTotalWillWindow);

void UIEventBonusTotalWillWindow::Play(const std::map<std::uint64_t, std::uint32_t>&, const std::string&,
                                       const std::string&, const std::string&) {
    NOT_BUILT("UIEventBonusTotalWillWindow::Play");
}
