#pragma once
#include "ui/framework/WindowBase.h"

// Plays a story in the field.
class UIDrama : public WindowBase {
public:
    static bool IsDramaModeAndUIActived();
};
