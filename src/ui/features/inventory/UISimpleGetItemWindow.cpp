#include "UISimpleGetItemWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UISimpleGetItemWindow::Play(const std::map<std::uint64_t, std::uint32_t>&, const std::string&, const std::string&,
                                 const std::string&, std::optional<std::uint32_t>) {
    NOT_BUILT("UISimpleGetItemWindow::Play");
}

COMPONENT(UISimpleGetItemWindow);
