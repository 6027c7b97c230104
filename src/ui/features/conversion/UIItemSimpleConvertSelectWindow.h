#pragma once
#include "ui/framework/WindowBase.h"

// Items that the player can turn into others.
class UIItemSimpleConvertSelectWindow : public WindowBase {
public:
    void Setup();
};
