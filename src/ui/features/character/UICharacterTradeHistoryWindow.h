/*
 * Lists the player's past trades, with a cell for a single deal and a window for the whole list.
 * Deals enter the window through OnHistory as a vector, and rows_ ties the Deal type to the cell
 * that draws it in tableView. From a cell, the player can also turn to the trade partner with a
 * friend request.
 */
#pragma once
#include "core/WindowIndex.h"
#include "models/character/CharacterTradeModel.h"
#include "ui/widgets/TableRows.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Button;
class Label;
class UIItemDataIcon;

// A trade of the player's: with whom, and which beast went which way.
class UICharacterTradeHistoryCell : public NorwendBehaviour {
public:
    void Setup(const Norwend::Models::CharacterTradeModel::Deal& deal);

private:
    void OnClickRequestFriendButton();
    Bound<Label> partnerNameLabel{"partnerNameLabel"}, friendRequestButtonLabel{"friendRequestButtonLabel"};
    Bound<Button> friendRequestButton{"friendRequestButton"};
    Bound<UIItemDataIcon> giveCharacterIcon{"giveCharacterIcon"}, requestCharacterIcon{"requestCharacterIcon"};
    Handler onClickFriend_{"OnClickRequestFriendButton", this, &UICharacterTradeHistoryCell::OnClickRequestFriendButton,
                           Absent};
    // Kept in the cell because the click handler takes no arguments; it is 0 in a new cell.
    std::uint32_t partnerAccountID_ = 0;
};

class UICharacterTradeHistoryWindow : public WindowBase {
public:
    void Setup();

private:
    using Model = Norwend::Models::CharacterTradeModel;
    using Deal = Model::Deal;

    void OnShown() override;
    void OnHistory(const std::vector<Deal>& deals);
    // Takes the list by value, so a caller can move one in or leave its own untouched.
    void Show(std::vector<Deal> deals);
    void OnClickClose() { Close(); }

    Bound<CarouselTableView> tableView{"tableView"};
    Template<UICharacterTradeHistoryCell> cellPrefab{"cellPrefab"};
    Bound<SceneObject> historyNoneRoot{"historyNoneRoot"};
    BackHandler onClickClose_{"OnClickClose", this, &UICharacterTradeHistoryWindow::OnClickClose};
    WhileShown screen_{this, {WindowIndex::CharacterTradeBase}};
    TableRows<Deal, UICharacterTradeHistoryCell> rows_;
};
