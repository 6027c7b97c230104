/*
 * Opens a window with a plain message; the callback takes a copy of the text, so the caller's
 * string needn't outlive the call.
 */
#include "UIMessageWindow.h"

#include "WindowManager.h"
#include "core/WindowIndex.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"

COMPONENT(UIMessageWindow);
COMPONENT(UILockMessageWindow);

void UIMessageWindow::OpenMessageWindow(const std::string& message) {
    WindowManager::CreateAndOpen<UIMessageWindow>([message](UIMessageWindow& window) { window.Set(message); });
}

void UIMessageWindow::Set(const std::string& text) {
    messageLabel->text = text;
}
