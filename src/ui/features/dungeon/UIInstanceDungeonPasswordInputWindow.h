/*
 * Declares a dialog with one input field, whose text goes to a callback. Setup supplies that
 * callback, so it has to run before the player confirms.
 */
#pragma once
#include "ui/windows/WindowBase.h"

class InputField;

// Asks for the keyword of a room.
class UIInstanceDungeonPasswordInputWindow : public WindowBase {
public:
    void Setup(const Callback<const std::string&>& onConfirm);

private:
    void OnWake() override;
    void OnClickStartButton();
    // Leaves without calling onClickConfirm.
    void OnClickClose() { Close(); }
    Bound<InputField> passwordInput{"passwordInput"};
    Handler onClickStart_{"OnClickStartButton", this, &UIInstanceDungeonPasswordInputWindow::OnClickStartButton};
    BackHandler onClickClose_{"OnClickClose", this, &UIInstanceDungeonPasswordInputWindow::OnClickClose};
    Callback<const std::string&> onClickConfirm;
};
