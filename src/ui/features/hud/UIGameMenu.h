#pragma once
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

// The hub of the menus, with a page for each.
class UIGameMenu : public WindowBase, public WindowWithParts {
public:
    void ShowPart(int part, bool on) override;
    void SetCurrentMainWindowActive(bool active);
    void SetShowState(bool show);
    void SetCurrencyMenuDisplayStatus(bool show);
    void SetCloseButtonActive(bool active);
    void OnClickClose() { Close(); }
    std::optional<WindowIndex> MainWindow;  // the page that is open

private:
    void OnHidden() override { SetCurrentMainWindowActive(true); }
    ScreenHold hiddenMainWindow_;
};
