#pragma once
#include "ui/features/norwend/UINorwendPartsExteriorInfo.h"
#include "ui/windows/ScreenHold.h"

class UIIcon;

// What the player has just bought for his Norwend, in a picture of its own where there is one.
class UIPurchaseNorwendPartsInfo : public UINorwendPartsExteriorInfo {
public:
    void Set(std::uint64_t itemCode, bool isEquip) override;

private:
    Bound<UIIcon> productionIcon{"productionIcon", Absent};
    WhileShown screen_{this, {FieldMenuPart::ForceCloseFieldMenuBar}};
};
