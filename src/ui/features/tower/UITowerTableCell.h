/*
 * Declares the row for a floor of a tower and the small cell for an enemy in it. The row keeps its
 * floor, its state, the running routine and the enemy cells, so that it can be set up again for
 * another floor without being built anew.
 */
#pragma once
#include "TowerFloorParts.h"

class UIIcon;

// An enemy of a floor, in the list of them.
class UITowerGridMobCell : public NorwendBehaviour {
public:
    void SetUp(const TowerEnemy& enemy, bool displayHp);

private:
    Bound<UIIcon> icon{"icon"};
    Bound<ProgressBar> hpBar{"hpBar"};
    Bound<SceneObject> hpPart{"hpPart"};
};

// A floor in the list of a tower. Where floors repeat, a touch chooses it.
class UITowerTableCell : public NorwendBehaviour {
public:
    struct State {
        bool isCurrent = false, isCleared = false;
    };
    void SetUp(TowerFloor floor, State state);
    // Redraws just the mark of the chosen floor, leaving the enemies and the rest of the row
    // alone.
    void RefreshSelectFloor() const;

private:
    void OnShown() override;
    Routine ShowEnemies();
    bool CanBeChosen() const;
    void OnClickFloor();
    void OnClickInformation();

    Bound<Label> floorLabel{"floorLabel"};
    Bound<SceneObject> enemyGrid{"enemyGrid"}, currentFloorMark{"currentFloorMark"},
        clearedFloorMark{"clearedFloorMark"}, selectedFloorMark{"selectedFloorMark"},
        restrictedFloorMark{"restrictedFloorMark"};
    Template<UITowerGridMobCell> enemyCell{"enemyCell"};
    Handler onClickFloor_{"OnClickFloor", this, &UITowerTableCell::OnClickFloor, Absent},
        onClickInformation_{"OnClickInformation", this, &UITowerTableCell::OnClickInformation};
    TowerFloor floor_;
    State state_;
    // Stopped before a new one starts, so that two routines don't fill enemyCells_ at once.
    RoutineHandle enemies_;
    std::vector<Ref<UITowerGridMobCell>> enemyCells_;
};
