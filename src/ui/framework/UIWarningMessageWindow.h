#pragma once
#include "ui/framework/WindowBase.h"

// A line of text that goes away by itself.
class UIWarningMessageWindow : public WindowBase {
public:
    enum class Type { Notice, Warning };
    static void OpenWarningMessageWindow(const std::string& message, Type type);
};
