#pragma once
#include "engine/Callback.h"
#include "ui/windows/PlainWindow.h"

// Asks for a name that a list is narrowed to.
class UINameFilterWindow : public PlainWindow {
public:
    Callback<const std::string&> OnEndSettingFilter;
};
