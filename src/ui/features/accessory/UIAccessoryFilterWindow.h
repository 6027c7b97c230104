#pragma once
#include "ui/windows/PlainWindow.h"

// Which accessories are listed.
class UIAccessoryFilterWindow : public PlainWindow {
public:
    static void Create(const Callback<>& onSettingCompleted);  // called when something has changed
};
