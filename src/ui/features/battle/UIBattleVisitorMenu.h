/*
 * Declares the watcher's menu: SetUp shows or hides it from outside, while battle events and
 * clicks reach it through private methods.
 */
#pragma once
#include "core/NorwendBehaviour.h"

class Button;
class Label;

// What somebody who watches a battle can do: take part, or leave.
class UIBattleVisitorMenu : public NorwendBehaviour {
public:
    void SetUp(bool isVisible);

private:
    void OnWake() override;
    // Sets everything from the battle's present state, so calling it repeatedly does no harm.
    void OnBattlePlayersChange();
    void OnClickBattleLeave();
    void OnClickBattleJoin();

    Bound<Button> leaveButton{"leaveButton"}, joinButton{"joinButton"};
    Bound<Label> currentPlayersLabel{"currentPlayersLabel"}, currentVisitorsLabel{"currentVisitorsLabel"};
    Handler onClickBattleLeave_{"OnClickBattleLeave", this, &UIBattleVisitorMenu::OnClickBattleLeave};
    Handler onClickBattleJoin_{"OnClickBattleJoin", this, &UIBattleVisitorMenu::OnClickBattleJoin};
};
