#pragma once
#include "ui/windows/PlainWindow.h"

// Items that the player can turn into others.
class UIItemSimpleConvertSelectWindow : public PlainWindow {
public:
    void Setup();
};
