#pragma once
#include "masterdata/Records.h"
#include "ui/windows/PlainWindow.h"

// Who waits on a floor of the tower.
class UITowerFloorDetailWindow : public PlainWindow {
public:
    void SetUp(Ptr<const NorwendData::TowerFloorData> floor, const std::vector<float>& enemyHpRates);
};
