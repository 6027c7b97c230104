/*
 * Declares the window for the rewards of an arena season, which borrows its row from the ranking
 * rewards of the colosseum. Setup does all the work, from one season passed in.
 */
#pragma once
#include "core/WindowIndex.h"
#include "models/arena/ArenaInfo.h"
#include "ui/features/colosseum/UIColosseumRankingReward.h"
#include "ui/widgets/TableRows.h"
#include "ui/windows/ScreenHold.h"

// What scores in a season of the arena are worth, and how far the player has come.
class UIArenaRewardWindow : public WindowBase {
public:
    // Reads the season during the call and keeps no reference to it; an empty one closes the
    // window.
    void Setup(const Norwend::Models::ArenaInfo& season);

private:
    using Cell = UIColosseumRankingRewardCell;
    void OnClickClose() { Close(); }

    Bound<Label> rankLabel{"rankLabel"}, attackScoreLabel{"attackScoreLabel"}, defenseScoreLabel{"defenseScoreLabel"},
        totalScoreLabel{"totalScoreLabel"};
    Bound<CarouselTableView> tableView{"tableView"};
    Template<Cell> cellTemplate{"cellTemplate"};
    BackHandler onClickClose_{"OnClickClose", this, &UIArenaRewardWindow::OnClickClose};
    WhileShown screen_{
        this,
        {ScreenState::EffectBlur, WindowIndex::GameMenu, WindowIndex::CharacterWindow, FieldMenuPart::SwitchHomeButton,
         FieldMenuPart::HideFieldUIElements, FieldMenuPart::ForceCloseFieldMenuBar, WindowIndex::ArenaTopMenu}};
    // Shows the steps in the table and moves it to the current one.
    TableRows<Cell::Step, Cell> steps_;
};
