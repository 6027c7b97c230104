/*
 * Declares the window in which one of a round's players is picked, and its row. The window is
 * filled once from a history and a choice of side; from then on each row holds what it needs to
 * open the next window by itself.
 */
#pragma once
#include "UIWarHistoryCells.h"
#include "core/WindowIndex.h"
#include "models/war/WarHistoryModel.h"
#include "ui/widgets/TableRows.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class UIIcon;

// Somebody who has fought in a round of the war. A touch shows his battles.
class UIWarHistoryPlayerSelectListCell : public NorwendBehaviour {
public:
    using Player = UIWarHistoryListPlayerCell::Player;
    void Set(const Player& player);

private:
    void OnClickPlayer();

    Bound<Label> playerNameLabel{"playerNameLabel"}, guildNameLabel{"guildNameLabel"}, scoreLabel{"scoreLabel"};
    Bound<UIIcon> guildFlagIcon{"guildFlagIcon"};
    // These are the defaults, opaque blue for the player himself and black for the others.
    Setting<Color> selfNameColor{"selfNameColor", Color{0, 0, 1, 1}}, otherNameColor{"otherNameColor", Color::Black()};
    Handler onClickPlayer_{"OnClickPlayer", this, &UIWarHistoryPlayerSelectListCell::OnClickPlayer};
    // Set stores both for OnClickPlayer, which has no access to the Player it was filled from.
    std::uint32_t accountId_ = 0;
    std::string name_;
};

// All who have attacked in the shown history, or all whom they met.
class UIWarHistoryPlayerSelectWindow : public WindowBase {
public:
    void Set(const Norwend::Models::WarHistoryModelInfo& history, bool isDisplayAttacker);

private:
    void OnClickClose() { Close(); }

    Bound<CarouselTableView> listTableView{"listTableView"};
    Template<UIWarHistoryPlayerSelectListCell> listCellTemplate{"listCellTemplate"};
    BackHandler onClickClose_{"OnClickClose", this, &UIWarHistoryPlayerSelectWindow::OnClickClose};
    WhileShown screen_{this, {WindowIndex::WarHistoryWindow}};
    // The rows are made of players and not of logs, because several battles of one player are
    // merged before they are shown.
    TableRows<UIWarHistoryListPlayerCell::Player, UIWarHistoryPlayerSelectListCell> rows_;
};
