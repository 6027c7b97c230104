#include "UIShopWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UIShopWindow::SetUp(std::uint32_t, std::uint32_t) {
    NOT_BUILT("UIShopWindow::SetUp");
}
void UIShopWindow::OpenShopWindow(std::uint32_t, std::uint32_t, std::optional<std::uint64_t>, const Callback<>&, bool,
                                  std::optional<std::uint64_t>) {
    NOT_BUILT("UIShopWindow::OpenShopWindow");
}

COMPONENT(UIShopWindow);
