#pragma once
#include <string>

#include "engine/Callback.h"

// Shows a page of the web inside the game.
class UIWebViewWindow {
public:
    static void OpenWindow(const std::string& url, const Callback<UIWebViewWindow&>& OnResult = {});
};
