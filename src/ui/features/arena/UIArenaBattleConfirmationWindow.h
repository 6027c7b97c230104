/*
 * Declares the window shown before an arena attack and the side it shows twice, once for the
 * player and once for the enemy. The window writes the public labels of a side directly and leaves
 * the guild to ShowGuild. Setup is the way in from outside; the rest is reached through the
 * handlers, which tie a name to a method.
 */
#pragma once
#include "ArenaParts.h"
#include "ui/windows/WindowBase.h"

class Toggle;
class UIIcon;
class UITeamDeckViewCell;
class UIWarBattleConfirmationBuffCell;

// A player with his team.
class UIArenaBattleConfirmationSide : public NorwendBehaviour {
public:
    // Public because the window fills them: the two sides get their values from different sources.
    Bound<Label> nameLabel{"nameLabel"}, rankLabel{"rankLabel"}, scoreLabel{"scoreLabel"};
    Bound<UITeamDeckViewCell> deckView{"deckView"};
    void ShowGuild(Ptr<const NorwendData::GuildFlagData> flag, const std::string& name);

private:
    // Flag and name are set together, through ShowGuild.
    Bound<Label> guildLabel{"guildLabel"};
    Bound<UIIcon> guildFlagIcon{"guildFlagIcon"};
};

// Before an attack in the arena: both sides, and what helps them.
class UIArenaBattleConfirmationWindow : public WindowBase {
public:
    using Opponent = Norwend::Models::ArenaOpponentDeckInfo;
    void Setup(const Opponent& opponent);

private:
    // Refreshes the player's side only; the enemy's stays as Setup left it.
    void OnShown() override;
    void SetupSelfInfo();
    void SetupEnemyInfo();

    void OnClickEditTeam();
    void OnClickAutoRecognizeTeam();
    void OnClickEnemyTeamView();
    void OnClickStart();
    // With warns false the battle is requested without a callback for the warning.
    void StartBattle(bool warns);
    void OnClickParticipateCharaWarningOK();
    void OnClickParticipateCharaWarningCancel();
    void OnClickParticipateCharaCheckBox();
    void OnClickClose() { Close(); }

    // One type for both, so a change to the side shows on each.
    Bound<UIArenaBattleConfirmationSide> self{"self"}, enemy{"enemy"};
    Bound<Label> usedCharaCountValueLabe{"usedCharaCountValueLabe"}, charaCountMaxLabel{"charaCountMaxLabel"},
        defeatScoreLabel{"defeatScoreLabel"};
    Bound<UIWarBattleConfirmationBuffCell> enemyBuff{"enemyBuff"};
    Bound<SceneObject> warningWindow{"warningWindow"};
    Bound<Toggle> warningCheck{"warningCheck"};  // to hear no more of it
    using Me = UIArenaBattleConfirmationWindow;
    Handler onClickEdit_{"OnClickEditTeam", this, &Me::OnClickEditTeam},
        onClickAuto_{"OnClickAutoRecognizeTeam", this, &Me::OnClickAutoRecognizeTeam},
        onClickEnemy_{"OnClickEnemyTeamView", this, &Me::OnClickEnemyTeamView},
        onClickStart_{"OnClickStart", this, &Me::OnClickStart},
        onClickWarningOk_{"OnClickParticipateCharaWarningOK", this, &Me::OnClickParticipateCharaWarningOK},
        onClickWarningCancel_{"OnClickParticipateCharaWarningCancel", this, &Me::OnClickParticipateCharaWarningCancel},
        onClickCheckBox_{"OnClickParticipateCharaCheckBox", this, &Me::OnClickParticipateCharaCheckBox};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};
    // Empty until Setup. The handlers for start and for the enemy's team read it unchecked.
    std::optional<Opponent> opponent_;
};
