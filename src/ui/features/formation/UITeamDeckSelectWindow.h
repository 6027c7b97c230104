/*
 * Declares the window that lists the player's teams, the cell for one team and the icon for one
 * member. Data goes down from window to cell to icon through their SetUp methods, and a click
 * comes back up through the callback that each level was given.
 */
#pragma once
#include "models/formation/BattleFormation.h"
#include "ui/widgets/TableRows.h"
#include "ui/windows/WindowBase.h"

class Label;
class Sprite;
class UIElementIcon;
class UIItemDataIcon;

// A member of a team in a row of them, coloured where he is tired.
class UITeamMemberIcon : public NorwendBehaviour {
public:
    Bound<UIItemDataIcon> itemDataIcon{"itemDataIcon"};
    // May be missing from the layout, so SetUp tests it before use.
    Bound<UIElementIcon> elementIcon{"elementIcon", Absent};
    Bound<Sprite> staminaFilterSprite{"staminaFilterSprite", Absent};
    void SetUp(const Norwend::Models::BattleFormationSlot& slot, bool isLeader);
};

// One of the player's own teams: its name, its formation and who is in it.
class UITeamDeckSelectCell : public NorwendBehaviour {
public:
    using Team = Norwend::Models::BattleFormationTeam;
    // SetUp stops at the size of this list, so members beyond it are not shown.
    BoundList<UITeamMemberIcon> memberIconList{"memberIconList", 6};
    Bound<Label> deckIndexLabel{"deckIndexLabel"}, deckNameLabel{"deckNameLabel"},
        formationNameLabel{"formationNameLabel"}, battlePowerLabel{"battlePowerLabel"},
        disabledDescriptionLabel{"disabledDescriptionLabel"};
    Bound<SceneObject> normalRoot{"normalRoot"}, disabledBtnRoot{"disabledBtnRoot"};

    void SetUp(const Team& team, const Callback<const Team&>& onSelectDeck);

private:
    void OnClickSelectButton();
    Handler onClickSelect_{"OnClickSelectButton", this, &UITeamDeckSelectCell::OnClickSelectButton, Absent};
    // A copy, which the click hands over later, when the team given to SetUp may be gone.
    Team team_;
    // Starts as true, so a click before SetUp does not reach the callback, which is not set by
    // then.
    bool isDeckLocked_ = true;
    Callback<const Team&> onSelectDeck_;
};

// The player's own teams, to take one of them over.
class UITeamDeckSelectWindow : public WindowBase {
public:
    using Team = Norwend::Models::BattleFormationTeam;
    void SetUp(const std::string& titleText, const Callback<const Team&>& onSelectDeck);

private:
    using BattleFormation = Norwend::Models::BattleFormation;
    void OnShown() override;
    void OnReceiveInfo(const Shared<BattleFormation>& formation);
    // Replaces all rows; an empty list clears them while the answer is awaited.
    void Show(std::vector<Team> decks);
    void OnSelectDeck(const Team& team);
    void OnClickClose() { Close(); }

    Bound<Label> titleLabel{"titleLabel"};
    Bound<CarouselTableView> tableView{"tableView"};
    Template<UITeamDeckSelectCell> teamDeckSelectCellBase{"teamDeckSelectCellBase"};
    BackHandler onClickClose_{"OnClickClose", this, &UITeamDeckSelectWindow::OnClickClose};
    TableRows<Team, UITeamDeckSelectCell> rows_;
    // Set in SetUp and called with the chosen team just before the window closes.
    Callback<const Team&> onSelectDeck_;
};
