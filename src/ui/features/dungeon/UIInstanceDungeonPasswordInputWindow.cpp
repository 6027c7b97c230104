/*
 * Hands a keyword that isn't empty to the callback from Setup; an empty one brings a message
 * instead.
 */
#include "UIInstanceDungeonPasswordInputWindow.h"

#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "masterdata/TextOf.h"
#include "ui/windows/CommonDialogManager.h"

COMPONENT(UIInstanceDungeonPasswordInputWindow);

using Norwend::Zoz::TextOf;

void UIInstanceDungeonPasswordInputWindow::OnWake() {
    passwordInput->defaultText = TextOf("DIC_INSTANCE_DUNGEON_MENU_PASSWORD_DEFAULT_MESSAGE");
}
void UIInstanceDungeonPasswordInputWindow::Setup(const Callback<const std::string&>& onConfirm) {
    onClickConfirm = onConfirm;
    passwordInput->SetValue("", false);  // each room has its own
}
void UIInstanceDungeonPasswordInputWindow::OnClickStartButton() {
    // The callback isn't called, so the player can write a keyword and confirm again.
    if (passwordInput->Value().empty())
        return CommonDialogManager::Open_Ok(TextOf("DIC_INSTANCE_DUNGEON_MENU_PASSWORD_EMPTY_MESSAGE"));
    // Nothing closes the window here; it stays open unless the callback closes it.
    onClickConfirm(passwordInput->Value());
}
