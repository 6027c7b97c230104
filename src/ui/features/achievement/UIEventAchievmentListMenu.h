#pragma once
#include "ui/windows/PlainWindow.h"

// The events that have achievements of their own now.
class UIEventAchievmentListMenu : public PlainWindow {
public:
    static void OpenList();
    void Setup();
};
