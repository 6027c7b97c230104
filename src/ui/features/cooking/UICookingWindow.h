/*
 * Declares the window that pages through the places at the table and the smaller one with one
 * fixed page. They share no code but behave alike: the decision just closes, while cancel, which
 * is also the back handler, tells the pages first.
 */
#pragma once
#include "core/WindowIndex.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class ScrollPageController;
class UICookingMenuPage;

// The places at the table, a page each.
class UICookingWindow : public WindowBase {
public:
    void Setup(int index);  // the page that is seen first

private:
    void OnShown() override;
    void OnDragStarted();
    // The pages aren't told of the decision; OnClickCancel is the one that has to reach them.
    void OnClickDecision() { Close(); }
    void OnClickCancel();
    void OnClickHelpPage();

    Setting<std::string> helpUri{"helpUri"};
    Bound<ScrollPageController> pages{"pages"};
    Template<UICookingMenuPage> pageTemplate{"pageTemplate"};
    Handler onDecision_{"OnClickDecision", this, &UICookingWindow::OnClickDecision},
        onHelp_{"OnClickHelpPage", this, &UICookingWindow::OnClickHelpPage};
    BackHandler onCancel_{"OnClickCancel", this, &UICookingWindow::OnClickCancel};
    WhileShown screen_{this, {WindowIndex::CookingConfirmWindow}};
    CellList<UICookingMenuPage> cells_;
    // Set by the first Setup. It guards both the single initialization of the scroller and the
    // walk over cells_ on cancel.
    bool hasPages_ = false;
};

// A single place, for a quick look.
class UICookingSelfWindow : public WindowBase {
public:
    // Goes straight to the page as its place, counted from 0 like the pages of UICookingWindow.
    void Setup(int index);

private:
    void OnClickDecision() { Close(); }
    void OnClickCancel();
    void OnClickHelpPage();

    Setting<std::string> helpUri{"helpUri"};
    Bound<UICookingMenuPage> page{"page"};
    Handler onDecision_{"OnClickDecision", this, &UICookingSelfWindow::OnClickDecision},
        onHelp_{"OnClickHelpPage", this, &UICookingSelfWindow::OnClickHelpPage};
    BackHandler onCancel_{"OnClickCancel", this, &UICookingSelfWindow::OnClickCancel};
    WhileShown screen_{this, {WindowIndex::CookingConfirmWindow}};
};
