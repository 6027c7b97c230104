/*
 * Declares the window's state and binds it to the scene by name: labels, icons and grids through
 * Bound fields, buttons through handlers that call the OnClick methods. Other code uses Setup and
 * Close, while showing, answering and coming back run on the private methods. Three flags carry
 * the course of a visit: what kind of battle it is, whether others may help, and whether an answer
 * is still owed.
 */
#pragma once
#include "UIWarBattleConfirmationBuffCell.h"
#include "models/war/WarModel.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Button;
class UITeamDeckViewCell;
class UIWarFieldEffectListCell;
class UIWarSide;

// The enemy about to be attacked, beside the player with the team that he attacks with. The player begins the battle,
// alone or so that others may help, or joins one that is under way.
class UIWarBattleConfirmationWindow : public WindowBase {
public:
    using WarModel = Norwend::Models::WarModel;
    // Stores the enemy and fills both sides at once, so it has to run again for another enemy. The
    // enemy must not be null.
    void Setup(const WarModel::Enemy& enemyDetailInfo, bool isInBattle);
    // Also the way out for editing the team and for the group lists, so each of them cancels an
    // answer that is owed.
    void Close() override;

private:
    using Effects = std::vector<Norwend::Models::WarFieldEffectInfo>;
    using Buffs = CellList<UIWarBattleConfirmationBuffCell>;
    void OnShown() override;
    void SetUISelfInfo();
    void SetUIEnemyInfo();
    void ShowEnemyTeam();
    // Shared by both sides: the caller passes the cells together with the grid that belongs to
    // them.
    void ShowBuffs(Buffs& cells, SceneObject& grid, const std::vector<WarModel::GlobalCondition>& conditions,
                   const Effects& effects);
    void ShowTeam();
    void UpdateSelfIcon();
    // wasInBattle is the value isAwaited_ had before the window was closed, not the present one.
    void ComeBack(bool wasInBattle);
    void ShowStartButton();
    Routine OfferAgain();

    void OnClickStart();
    void OnClickAllowBreakIn();
    void OnClickEditTeam();
    void OnClickAutoReorganizeSelfDeck();
    void OnClickAllyGroupList();
    void OnClickEnemyGroupList();
    void OnClickEnemyTeamView();
    void OnClickClose() { Close(); }

    Bound<UIWarSide> ally{"ally"}, enemy{"enemy"};
    Bound<Label> selfBattleRecordLabel{"selfBattleRecordLabel"}, selfNameLabel{"selfNameLabel"},
        selfRankingLabel{"selfRankingLabel"}, selfScoreLabel{"selfScoreLabel"},
        battleTimesRemaingLabel{"battleTimesRemaingLabel"}, currentplayerConnecting{"currentplayerConnecting"},
        enemyBattleRecordLabel{"enemyBattleRecordLabel"}, enemyRankingLabel{"enemyRankingLabel"},
        enemyNameLabel{"enemyNameLabel"}, enemyCharacterRemainingLabel{"enemyCharacterRemainingLabel"};
    Bound<UIIcon> selfIcon{"selfIcon"}, enemyIcon{"enemyIcon"};
    Bound<UITeamDeckViewCell> selfTeamDeckCell{"selfTeamDeckCell"}, enemyTeamDeckCell{"enemyTeamDeckCell"};
    Bound<SceneObject> selfBattleBuffGrid{"selfBattleBuffGrid"}, enemyBattleBuffGrid{"enemyBattleBuffGrid"},
        allDefeatedObj{"allDefeatedObj"}, enemyNoEffectLabel{"enemyNoEffectLabel"}, startLabel{"startLabel"},
        battleJoinLabel{"battleJoinLabel"}, allowJoinRoot{"allowJoinRoot"}, allowJoinMark{"allowJoinMark"};
    Bound<UIWarFieldEffectListCell> enemyDefenesEffectCell{"enemyDefenesEffectCell"};
    Template<UIWarBattleConfirmationBuffCell> effectCellTemplate{"effectCellTemplate"};
    Bound<Button> startButton{"startButton"};
    using Me = UIWarBattleConfirmationWindow;
    Handler onClickStart_{"OnClickStart", this, &Me::OnClickStart},
        onClickAllowBreakIn_{"OnClickAllowBreakIn", this, &Me::OnClickAllowBreakIn},
        onClickEditTeam_{"OnClickEditTeam", this, &Me::OnClickEditTeam},
        onClickAuto_{"OnClickAutoReorganizeSelfDeck", this, &Me::OnClickAutoReorganizeSelfDeck},
        onClickAllies_{"OnClickAllyGroupList", this, &Me::OnClickAllyGroupList},
        onClickEnemies_{"OnClickEnemyGroupList", this, &Me::OnClickEnemyGroupList},
        onClickEnemyTeam_{"OnClickEnemyTeamView", this, &Me::OnClickEnemyTeamView};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};
    WhileShown screen_{this, {ScreenState::InvalidTouchCharacter}};

    WarModel::Enemy enemyDetailInfo_;
    // One list for each side, so that filling one leaves the other's cells alone.
    Buffs selfEffectCellList_, enemyEffectCellList_;
    // Kept from one visit to the next; it counts only when isInBattle_ is false.
    bool allowBattlejoin_ = true;
    bool isInBattle_ = false;  // others fight him already
    bool isAwaited_ = false;   // then the server waits for an answer
};
