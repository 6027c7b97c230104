/*
 * Declares the window with the boss battles of a dungeon and the cell for one battle. Setup of the
 * window fills the cells, and each cell then answers its own touches.
 */
#pragma once
#include "masterdata/Forward.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/WindowBase.h"

class Label;
class ScrollView;
class UICharacterCellSmall;

// A battle of a dungeon: who waits there. A touch tells all of them.
class UIInstanceDungeonEnemyListCell : public NorwendBehaviour {
public:
    void SetUp(const NorwendData::BattleTableData& battle);

private:
    void OnClickBattleInfo();
    // Binds six character cells, which SetUp passes on together to be filled from the battle.
    BoundList<UICharacterCellSmall> characterCells{"characterCells", 6};
    Bound<Label> enemyNameLabel{"enemyNameLabel"};
    Handler onClickBattleInfo_{"OnClickBattleInfo", this, &UIInstanceDungeonEnemyListCell::OnClickBattleInfo, Absent};
    // Null until SetUp has run. OnClickBattleInfo checks it, so a touch before that does nothing.
    Ptr<const NorwendData::BattleTableData> battleData;
};

class UIInstanceDungeonEnemyListWindow : public WindowBase {
public:
    // The dungeon is read during the call; the window keeps no pointer to it.
    void Setup(const NorwendData::InstanceDungeonData& dungeon);

private:
    void OnClickClose() { Close(); }
    Template<UIInstanceDungeonEnemyListCell> enemyListCellTemplate{"enemyListCellTemplate"};
    Bound<SceneObject> enemyListTable{"enemyListTable"};
    Bound<ScrollView> enemyListScrollView{"enemyListScrollView"};
    BackHandler onClickClose_{"OnClickClose", this, &UIInstanceDungeonEnemyListWindow::OnClickClose};
    CellList<UIInstanceDungeonEnemyListCell> cells_;
};
