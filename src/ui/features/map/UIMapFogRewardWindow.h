/*
 * Declares the window that shows the reward for uncovering a block and lets the player take it.
 * Callers should use Play, since opening the window alone fills in neither the items nor the
 * texts.
 */
#pragma once
#include "ui/widgets/CellList.h"
#include "ui/windows/WindowBase.h"

class Grid;
class Label;
class UISimpleGetItemCell;

// What the player gets for having seen all of a block, once.
class UIMapFogRewardWindow : public WindowBase {
public:
    void Play();

private:
    void OnShown() override;
    void UpdateReceiveInfo();
    void OnMapFogRewardUpdate();
    void OnClickConfirm();
    void OnClickClose() { Close(); }

    Bound<Label> descriptionLabel{"descriptionLabel"}, buttonLabel{"buttonLabel"};
    Bound<Grid> itemTable{"itemTable"};
    Template<UISimpleGetItemCell> itemCellTemplate{"itemCellTemplate"};
    Handler onClickConfirm_{"OnClickConfirm", this, &UIMapFogRewardWindow::OnClickConfirm};
    BackHandler onClickClose_{"OnClickClose", this, &UIMapFogRewardWindow::OnClickClose, Absent};
    CellList<UISimpleGetItemCell> ItemCellList;
};
