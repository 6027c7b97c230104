/*
 * A window that lists kinds of feed in the player's order, with a cell for each. A cell only
 * reports its kind and a step up or down; the window changes the order and sets the cells up anew.
 */
#pragma once
#include "ui/widgets/CellList.h"
#include "ui/windows/WindowBase.h"

class Button;
class Label;
class Table;

class UIFeedOrderOptionCell : public NorwendBehaviour {
public:
    Callback<std::uint32_t, int> updateCellAction;  // -1: up, 1: down
    void SetUp(std::uint32_t type, std::size_t index, std::size_t totalCount);

private:
    void OnClickCellUp() { updateCellAction(feedType, -1); }
    void OnClickDown() { updateCellAction(feedType, 1); }

    Bound<Button> upButton{"upButton"}, downButton{"downButton"};
    Bound<Label> name{"name"};
    Handler onClickUp_{"OnClickCellUp", this, &UIFeedOrderOptionCell::OnClickCellUp, Absent},
        onClickDown_{"OnClickDown", this, &UIFeedOrderOptionCell::OnClickDown, Absent};
    // Identifies the cell in its report. It keeps no index, since the window looks up the kind's
    // place at each click.
    std::uint32_t feedType = 0;
};

// In which order the list beside the field shows what runs for the player.
class UIFeedOrderOptionWindow : public WindowBase {
public:
    static void OpenFeedOrderOptionWindow();
    void SetUp();

private:
    void OnUpdateOrderCell(std::uint32_t feedType, int pos);
    void OnClickClose();

    Template<UIFeedOrderOptionCell> feedOrderOptionCell{"feedOrderOptionCell"};
    Bound<Table> table{"table"};
    BackHandler onClickClose_{"OnClickClose", this, &UIFeedOrderOptionWindow::OnClickClose};
    CellList<UIFeedOrderOptionCell> cachedCellList;
};
