#pragma once
#include "core/NorwendBehaviour.h"

// Answers a button with a text in a dialog.
class UIGameButtonDialogMessage : public NorwendBehaviour {
public:
    Setting<std::string> key{"key"};

private:
    void OnGameButtonDialogMessage();
    Handler onMessage_{"OnGameButtonDialogMessage", this, &UIGameButtonDialogMessage::OnGameButtonDialogMessage,
                       Absent};
};
