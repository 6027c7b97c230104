/*
 * Declares a window of orders and the cell for one of them. The cell knows nothing of the window:
 * it asks for closing through OnCloseOrderList, which the window sets before it fills the cell.
 */
#pragma once
#include "UIEnigmaOrder.h"
#include "engine/Callback.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/WindowBase.h"

class ScrollView;
class UIEnigmaPassiveInfo;
class UIItemDataIcon;

class UIEnigmaOrderCell : public UIEnigmaOrderBase {
public:
    Callback<> OnCloseOrderList;
    // Hides the base's Setup, and calls it first for the common labels.
    void Setup(const Order& order);

private:
    void OnClickActivate();

    Bound<UIItemDataIcon> targetIcon{"targetIcon"};
    Bound<SceneObject> blankIcon{"blankIcon"}, buffInfoRoot{"buffInfoRoot"};
    Bound<UIEnigmaPassiveInfo> passiveInfo{"passiveInfo"};
    Handler onClickActivate_{"OnClickActivate", this, &UIEnigmaOrderCell::OnClickActivate};
    // Kept by Setup for the click, which comes later and brings no order with it.
    std::uint32_t orderCode = 0;
};

// All tasks of the guild in this Enigma. The player follows the one that he chooses.
class UIEnigmaOrderListWindow : public WindowBase {
public:
    void Setup();

private:
    void OnClickClose() { Close(); }

    Bound<SceneObject> orderGrid{"orderGrid"};
    Bound<ScrollView> scrollView{"scrollView"};
    Template<UIEnigmaOrderCell> orderCellTemplate{"orderCellTemplate"};
    BackHandler onClickClose_{"OnClickClose", this, &UIEnigmaOrderListWindow::OnClickClose};
    CellList<UIEnigmaOrderCell> orderCells;
};
