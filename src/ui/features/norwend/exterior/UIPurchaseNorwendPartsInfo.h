#pragma once
#include "ui/features/norwend/UINorwendPartsExteriorInfo.h"
#include "ui/windows/ScreenHold.h"

// What the player has just bought for his Norwend.
class UIPurchaseNorwendPartsInfo : public UINorwendPartsExteriorInfo {
    WhileShown screen_{this, {FieldMenuPart::ForceCloseFieldMenuBar}};
};
