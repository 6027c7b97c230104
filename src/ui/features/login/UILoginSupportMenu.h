/*
 * Declares the support menu and the window for report recording that it opens. In both, handlers
 * tie a named click to a private method, so the windows are driven by their buttons and not by
 * calls from outside. The exception is Setup of the config window, which the menu calls after
 * opening it.
 */
#pragma once
#include "ui/windows/WindowBase.h"

// What a player may need before the login.
class UILoginSupportMenu : public WindowBase {
private:
    void OnClickNews();
    void OnClickServiceCenter();
    void OnClickCacheClear();
    void OnClickTermOfService();
    void OnClickDownload();
    void OnClickInheritanceMenu();
    void OnClickGraphicSetting();
    void OnClickLogReport();
    void OnClickApplicationQuit();
    void OnClickClose() { Close(); }

    // The name is a plain string: renaming the method leaves it as it was, so whatever refers to
    // the click by name has to be kept in step by hand.
    Handler onClickNews_{"OnClickNews", this, &UILoginSupportMenu::OnClickNews};
    Handler onClickServiceCenter_{"OnClickServiceCenter", this, &UILoginSupportMenu::OnClickServiceCenter};
    Handler onClickCacheClear_{"OnClickCacheClear", this, &UILoginSupportMenu::OnClickCacheClear};
    Handler onClickTermOfService_{"OnClickTermOfService", this, &UILoginSupportMenu::OnClickTermOfService};
    Handler onClickDownload_{"OnClickDownload", this, &UILoginSupportMenu::OnClickDownload};
    Handler onClickInheritanceMenu_{"OnClickInheritanceMenu", this, &UILoginSupportMenu::OnClickInheritanceMenu};
    Handler onClickGraphicSetting_{"OnClickGraphicSetting", this, &UILoginSupportMenu::OnClickGraphicSetting};
    Handler onClickLogReport_{"OnClickLogReport", this, &UILoginSupportMenu::OnClickLogReport};
    Handler onClickApplicationQuit_{"OnClickApplicationQuit", this, &UILoginSupportMenu::OnClickApplicationQuit};
    // Closing uses a BackHandler, so the back key leads here as well as the button.
    BackHandler onClickClose_{"OnClickClose", this, &UILoginSupportMenu::OnClickClose};
};

// Whether a report of the connection is written.
class UILoginConfigWindow : public WindowBase {
public:
    // The two halves of one switch; Setup keeps exactly one of them active.
    struct ConfigElement {
        Bound<SceneObject> enableWidget{"enableWidget"}, disableWidget{"disableWidget"};
    };
    // Draws the stored setting. Call it after the window is opened.
    void Setup();

private:
    void OnActivateLogReport() { Set(true); }
    void OnDeactivateLogReport() { Set(false); }
    // Stores the choice and redraws through Setup, so the widgets follow the config at once.
    void Set(bool record);
    void OnClickClose() { Close(); }

    GroupList<ConfigElement, 1> configList{"configList"};
    Handler onActivate_{"OnActivateLogReport", this, &UILoginConfigWindow::OnActivateLogReport};
    Handler onDeactivate_{"OnDeactivateLogReport", this, &UILoginConfigWindow::OnDeactivateLogReport};
    BackHandler onClickClose_{"OnClickClose", this, &UILoginConfigWindow::OnClickClose};
};
