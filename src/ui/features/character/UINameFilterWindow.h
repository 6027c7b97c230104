#pragma once
#include "engine/Callback.h"
#include "ui/windows/WindowBase.h"

class InputField;

// Asks for a name that a list is narrowed to.
class UINameFilterWindow : public WindowBase {
public:
    Bound<InputField> nameInputField{"nameInputField"};
    Callback<const std::string&> OnEndSettingFilter;  // not when the player has thought better of it

    void Open() override;
    void Close() override;

private:
    void OnWake() override;
    void OnClickCloseButton() { WindowBase::Close(); }
    Handler close_{"Close", this, &UINameFilterWindow::Close};
    BackHandler onClickClose_{"OnClickCloseButton", this, &UINameFilterWindow::OnClickCloseButton};
};
