#pragma once
#include "TowerFloorParts.h"
#include "ui/windows/WindowBase.h"

// Who waits on a floor of the tower, and what it brings.
class UITowerFloorDetailWindow : public WindowBase {
public:
    void SetUp(TowerFloor floor, const std::vector<float>& enemyHpRates);

private:
    void OnClose() { Close(); }

    Bound<Label> titleLabel{"titleLabel"};
    Bound<UITowerMobGrid> mobGrid{"mobGrid"};
    Bound<UITowerRewardGrid> rewardGrid{"rewardGrid"};
    BackHandler onClose_{"OnClose", this, &UITowerFloorDetailWindow::OnClose};
};
