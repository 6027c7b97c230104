/*
 * Declares the name window: the caller sets the present name and a close action, which runs on a
 * decision but not on the cross.
 */
#pragma once
#include "ui/windows/WindowBase.h"

class InputField;

// Asks for the name of a team.
class UIColosseumInputNameMenu : public WindowBase {
public:
    void SetTeamName(const std::string& teamName);
    void SetCloseAction(const Callback<const std::string&>& onCloseAction) { onCloseAction_ = onCloseAction; }

private:
    void OnClickDecision();
    void OnClickCrossButton() { Close(); }
    Bound<InputField> inputName{"inputName"};
    Handler onClickDecision_{"OnClickDecision", this, &UIColosseumInputNameMenu::OnClickDecision};
    BackHandler onClickCross_{"OnClickCrossButton", this, &UIColosseumInputNameMenu::OnClickCrossButton};
    // Run through CallOnce, after the name has passed the word check.
    Callback<const std::string&> onCloseAction_;
};
