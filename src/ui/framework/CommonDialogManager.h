#pragma once
#include "engine/Callback.h"

// The one dialog with fixed buttons, for every message that waits for an answer.
class CommonDialogManager {
public:
    static void Open_Ok(const std::string& text, const Callback<>& ok_action = nullptr,
                        bool isDisplayCommonLayer = false, bool useScroll = false);
};
