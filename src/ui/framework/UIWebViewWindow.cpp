#include "UIWebViewWindow.h"

#include "engine/NotBuilt.h"

void UIWebViewWindow::OpenWindow(const std::string&, const Callback<UIWebViewWindow&>&) {
    NOT_BUILT("UIWebViewWindow::OpenWindow");
}
