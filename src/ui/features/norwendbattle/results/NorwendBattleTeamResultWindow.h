#pragma once
#include "models/norwendbattle/NorwendBattleResultInfos.h"
#include "ui/windows/WindowBase.h"

class Label;
class NorwendBattleFieldCharacterNorwend;
class UIIcon;
class UINorwendBattleDifficultyIcon;
class UINorwendBattlePlayerBadge;

// What one player has done, and how he is.
class UINorwendBattleTeamResultMemberCell : public NorwendBehaviour {
public:
    using Result = Norwend::Models::NorwendBattleTeamMemberResultInfo;
    void Setup(const Result& result);

private:
    void ShowStatus(const Norwend::Network::mission_protocol::norwendbattle_player_struct& player);
    void OnClickCellInVisit();

    Bound<UINorwendBattlePlayerBadge> badgeIcon{"badgeIcon"};
    Bound<Label> nameLabel{"nameLabel"}, killLabel{"killLabel"}, deathLabel{"deathLabel"}, surppotLabel{"surppotLabel"};
    Bound<Label> objLabel{"objLabel", Absent}, scoreLabel{"scoreLabel", Absent}, statusLabel{"statusLabel", Absent};
    Setting<Color> nameDefaultColor{"nameDefaultColor"}, mynameColor{"mynameColor"},
        statusLabelDeadColor{"statusLabelDeadColor"}, statusLabelAliveColor{"statusLabelAliveColor"};
    Handler onClick_{"OnClickCellInVisit", this, &UINorwendBattleTeamResultMemberCell::OnClickCellInVisit, Absent};
    Ref<NorwendBattleFieldCharacterNorwend> linkedCharaBase;  // null while he isn't there
};

// Some of the players, whoever has done most first.
class NorwendBattleTeamResultMemberList : public NorwendBehaviour {
public:
    using Results = std::vector<UINorwendBattleTeamResultMemberCell::Result>;
    void Setup(Results results, bool isInterval);

private:
    using Cell = UINorwendBattleTeamResultMemberCell;
    Bound<SceneObject> intervalTags{"intervalTags"}, resultTags{"resultTags"}, grid{"grid"};
    Template<Cell> intervalCellTemplate{"intervalCellTemplate"}, resultCellTemplate{"resultCellTemplate"};
    std::vector<Ref<Cell>> displayingCells;
};

// All players of a battle between Norwends, by teams where there are two: during the battle, and at its end.
class NorwendBattleTeamResultWindow : public WindowBase {
public:
    using Results = NorwendBattleTeamResultMemberList::Results;
    void RequestOpen(bool isInterval);  // asks the server how it stands
    void SetupAsInterval(const Results& results) { ShowResults(results, true); }
    void SetupAsResult(const Results& results) { ShowResults(results, false); }

private:
    void OnHidden() override { following_.End(); }
    void ShowResults(const Results& results, bool isInterval);
    void SetupExtralReward(const Results& results);
    void OnClickClose() { Close(); }

    Bound<Label> gameTitlelabel{"gameTitlelabel"}, exralRewardMoreLabel{"exralRewardMoreLabel"};
    Bound<UINorwendBattleDifficultyIcon> difficultyIcon{"difficultyIcon"};
    Bound<NorwendBattleTeamResultMemberList> allyMemberList{"allyMemberList"}, enemyMemberList{"enemyMemberList"},
        singleMemberList{"singleMemberList"};
    Bound<SceneObject> extralRewardRootObj{"extralRewardRootObj"}, goalsNote{"goalsNote"};
    BoundList<UIIcon> extralRewardIconArray{"extralRewardIconArray", 5};
    BackHandler onClose_{"OnClickClose", this, &NorwendBattleTeamResultWindow::OnClickClose};
    Following following_;  // of what the server answers
};
