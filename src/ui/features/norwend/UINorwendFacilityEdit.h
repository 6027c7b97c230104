#pragma once
#include "ui/framework/WindowBase.h"

// The floors of the player's Norwend, where facilities are used and moved.
class UINorwendFacilityEdit : public WindowBase {
public:
    void ClearSelectedFacilityObject();
};
