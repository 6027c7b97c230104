#pragma once
#include "ui/framework/PlainWindow.h"

// Items that the player can turn into others.
class UIItemSimpleConvertSelectWindow : public PlainWindow {
public:
    void Setup();
};
