#pragma once
#include "ui/windows/WindowBase.h"

// The player waits until the owner of a room lets him in. It closes when the room opens, when he is refused,
// or when he has waited long enough.
class NorwendBattleWaitingPermissionWindow : public WindowBase {
private:
    void OnShown() override;
    void OnClickGiveUp();
    BackHandler onGiveUp_{"OnClickGiveUp", this, &NorwendBattleWaitingPermissionWindow::OnClickGiveUp};
};
