#pragma once
#include "models/formation/BattleFormation.h"
#include "ui/windows/WindowBase.h"

class Box;
class Label;
class Toggle;
class UIBattleSelectTeamWindow;
class UIItemDataIcon;

// One of the player's teams: its number and name, who leads it, and who goes along.
class UIBattleSelectTeamButton : public NorwendBehaviour {
public:
    using Team = Norwend::Models::BattleFormationTeam;
    void SetUp(UIBattleSelectTeamWindow& owner, const Team& team);
    void SetupAsDisabled();
    void UpdateSelectState(std::uint32_t selectedTeamNo);

private:
    void OnClickThis();

    Bound<UIItemDataIcon> itemDataIcon{"itemDataIcon"};
    Bound<Toggle> buttonToggle{"buttonToggle"};  // is on while the team is chosen
    Bound<Label> teamNoLabel{"teamNoLabel"}, teamNameLabel{"teamNameLabel", Absent},
        membersLabel{"membersLabel", Absent};
    Bound<SceneObject> normalRoot{"normalRoot"}, disableRoot{"disableRoot"};
    Handler onClickThis_{"OnClickThis", this, &UIBattleSelectTeamButton::OnClickThis};
    Ref<UIBattleSelectTeamWindow> owner_;
    std::uint32_t formationId_ = 0;
    bool isLocked_ = false;
};

// Which team goes into a battle. Nobody is asked who has a single one. The field waits until the window is closed.
class UIBattleSelectTeamWindow : public WindowBase {
public:
    using Teams = Norwend::Models::BattleFormation::Teams;

    virtual void SetUp() { SetUp(true, {}, false); }
    // `teams`: in place of the player's own ones; `doSelectForce`: he is asked in any case.
    void SetUp(bool doCheckConfig, const Teams& teams, bool doSelectForce);
    void CallSlectButtonUpdate(std::uint32_t teamNo);  // he has chosen

protected:
    virtual void CloseAndRequest();
    virtual void TimeOutAction() {}
    virtual void RequestSelectTeam();
    virtual void Decline() {}
    void EndWithoutChoice();  // whatever has closed the question, it has an answer
    bool HasChoice() const { return displayingBtnList.size() > 1; }
    bool EndChoice();  // false when there has been an answer: a tap and the end of the time are one

    float selectTimeLimitSecond = 5;
    std::uint32_t selectedTeamNo = 0;

private:
    void Opened() override;
    void Closed() override;
    void OnHidden() override;
    void OnFrame() override;
    bool ShowTeams(const Teams& teams, bool hasSingleTeam, bool doSelectForce);
    void ShowTime();
    void HoldField(bool hold);

    Template<UIBattleSelectTeamButton> teamButtonTemplate{"teamButtonTemplate"};
    Bound<Box> buttonRootGrid{"buttonRootGrid"};
    Bound<Label> timeCountLabel{"timeCountLabel"};
    Handler onClickGoButton_{"OnClickGoButton", this, &UIBattleSelectTeamWindow::CloseAndRequest, Absent};
    std::vector<Ref<UIBattleSelectTeamButton>> displayingBtnList;
    float limitTimeCount_ = 0;
    bool isTimeCount_ = false, isAsked_ = false, holdsField_ = false;
};

// For a monster that the player has met. Who takes too long goes with his usual team.
class UIBattleNormalSelectTeamWindow : public UIBattleSelectTeamWindow {
public:
    using UIBattleSelectTeamWindow::SetUp;
    void SetUp() override;

private:
    void CloseAndRequest() override;
    void TimeOutAction() override { CloseAndRequest(); }
    void Decline() override;
    void OnClickCancel();
    Bound<Label> titleLabel{"titleLabel", Absent};
    Bound<Toggle> checkMarkSprite{"checkMarkSprite"};  // he doesn't want to be asked again
    BackHandler onClickCancel_{"OnClickCancel", this, &UIBattleNormalSelectTeamWindow::OnClickCancel};
};
