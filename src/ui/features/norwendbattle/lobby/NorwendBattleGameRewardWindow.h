/*
 * Declares the reward window with its two kinds of cell. A single fixed cell serves the normal
 * reward, while rank cells are made from a template, one for each row. OpenFor is the way in from
 * outside; it runs SetUp on the new window.
 */
#pragma once
#include "masterdata/Forward.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/WindowBase.h"

class Label;
class UIItemDataIcon;

// What a battle pays, whoever wins it.
class UINorwendBattleNormalRewardCell : public NorwendBehaviour {
public:
    // Takes the game as well, because the scores for win, loss and draw come from it and only the
    // items from the reward.
    void Setup(const NorwendData::NorwendBattleGameData& game, const NorwendData::NorwendBattleGameRewardData& reward);

private:
    Bound<Label> winExpLabel{"winExpLabel"}, loseExpLabel{"loseExpLabel"}, drawExpLabel{"drawExpLabel"};
    BoundList<UIItemDataIcon> rewardIcons{"rewardIcons", 5};
};

// What one place pays.
class UINorwendBattleRankRewardCell : public NorwendBehaviour {
public:
    void Setup(const NorwendData::KVBGameRankRewardData& reward);

private:
    Bound<Label> rankLabel{"rankLabel"}, expLabel{"expLabel"};
    BoundList<UIItemDataIcon> rewardIcons{"rewardIcons", 5};
};

// What can be won in a battle between Norwends: the same for everybody, by places, or nothing.
class NorwendBattleGameRewardWindow : public WindowBase {
public:
    static void OpenFor(const NorwendData::NorwendBattleGameData& game);
    void SetUp(const NorwendData::NorwendBattleGameData& game);

private:
    void OnClickClose() { Close(); }

    // SetUp switches on exactly one of the rank root, the normal cell and the no-reward root.
    Bound<SceneObject> rankRewardRootObj{"rankRewardRootObj"}, rankRewardGrid{"rankRewardGrid"},
        noRewardRootObj{"noRewardRootObj"};
    Bound<UINorwendBattleNormalRewardCell> normalRewardCell{"normalRewardCell"};
    Template<UINorwendBattleRankRewardCell> rankRewardCellTemplate{"rankRewardCellTemplate"};
    BackHandler onClose_{"OnClickClose", this, &NorwendBattleGameRewardWindow::OnClickClose};
    CellList<UINorwendBattleRankRewardCell> displayingRankRewardCellList;
};
