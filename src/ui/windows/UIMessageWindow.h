/*
 * Declares a message window with one label and a close handler, and a variant for locked features
 * that inherits all of it unchanged.
 */
#pragma once
#include "WindowBase.h"

class Label;

class UIMessageWindow : public WindowBase {
public:
    Bound<Label> messageLabel{"messageLabel"};
    static void OpenMessageWindow(const std::string& message);
    void Set(const std::string& text);

private:
    void OnClickClose() { Close(); }
    BackHandler onClickClose_{"OnClickClose", this, &UIMessageWindow::OnClickClose};
};

// Something can't be used yet.
class UILockMessageWindow : public UIMessageWindow {};
