#pragma once
#include "masterdata/Records.h"
#include "ui/windows/PlainWindow.h"

// Who waits on a floor that not everybody may enter.
class UITowerRestrictedFloorDetailWindow : public PlainWindow {
public:
    void SetUp(Ptr<const NorwendData::TowerFloorData> floor, const std::vector<float>& enemyHpRates, bool isCleared);
};
