#pragma once
#include "TowerFloorParts.h"
#include "ui/windows/WindowBase.h"

class Toggle;
class UIElementIcon;
class UIIcon;

// A floor whose battle has rules: also who is at an advantage there, and what it brings the next time.
class UITowerRestrictedFloorDetailWindow : public WindowBase {
public:
    void SetUp(TowerFloor floor, const std::vector<float>& enemyHpRates, bool isCleared);

private:
    void ShowAdvantages(std::uint32_t battleCode);
    void OnChangeTab();
    void OnClickClose() { Close(); }

    Bound<Label> floorNameLabel{"floorNameLabel"}, strategyLabel{"strategyLabel"};
    Bound<SceneObject> skillLevelLimitLabel{"skillLevelLimitLabel"}, advantageArea{"advantageArea"};
    BoundList<UIElementIcon> attributeIcons{"attributeIcons", 8};
    Template<UIIcon> speciesIcon{"speciesIcon"};
    BoundList<Toggle> rewardTabs{"rewardTabs", 2};  // the first time, and each time after that
    Bound<UITowerMobGrid> mobGrid{"mobGrid"};
    Bound<UITowerRewardGrid> rewardGrid{"rewardGrid"};
    Setting<std::uint32_t> attributeNum{"attributeNum", 7};  // the last one
    Handler onChangeTab_{"OnChangeTab", this, &UITowerRestrictedFloorDetailWindow::OnChangeTab};
    BackHandler onClickClose_{"OnClickClose", this, &UITowerRestrictedFloorDetailWindow::OnClickClose};
    CellList<UIIcon> speciesIcons;
    TowerFloor floor_;
};
