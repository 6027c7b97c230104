#pragma once
#include "ui/widgets/CellList.h"
#include "ui/windows/WindowBase.h"

class Label;
class ScrollView;

// What works on the player by items now, and for how long.
struct UsingItemInfo {
    std::string ItemName{};
    std::uint64_t ExpiredSeconds = 0;  // Unix time; 0: it doesn't end
};
class UIShowUsingItemCell : public NorwendBehaviour {
public:
    void SetUp(const UsingItemInfo& info);

private:
    Routine UpdateRemainingTime();
    Bound<Label> itemNameText{"itemNameText"}, remainingTime{"remainingTime"};
    Setting<std::uint32_t> unlimitedDay{"unlimitedDay", 365};
    UsingItemInfo info_;
    RoutineHandle counting_;
};

class UIShowUsingItemWindow : public WindowBase {
public:
    static void OpenWindow();
    void Setup();

private:
    static std::vector<UsingItemInfo> GetUsingItemInfos();
    void OnClickClose() { Close(); }
    Template<UIShowUsingItemCell> itemCell{"itemCell"};
    Bound<SceneObject> usingItemRoot{"usingItemRoot"}, unusingItemRoot{"unusingItemRoot"};
    Bound<SceneObject> itemCellGrid{"itemCellGrid"};
    Bound<ScrollView> usingItemScrollView{"usingItemScrollView"};
    BackHandler onClickClose_{"OnClickClose", this, &UIShowUsingItemWindow::OnClickClose};
    CellList<UIShowUsingItemCell> itemCells;
};
