#pragma once
#include "ui/windows/WindowBase.h"

class Button;

// Somebody fights already: the player may join him or watch. Nothing else in the field can be touched meanwhile.
class UIBattleJoinWindow : public WindowBase {
public:
    void SetUp(bool canJoin, bool canVisit);

private:
    void OnShown() override;
    void OnHidden() override;
    void OnJoin();
    void OnVisit();
    void OnCancel();
    void SendModeAndClose(std::uint32_t mode);  // enum_response_battle_visit

    Bound<Button> joinButton{"joinButton"}, visitButton{"visitButton"};
    Handler onJoin_{"OnJoin", this, &UIBattleJoinWindow::OnJoin};
    Handler onVisit_{"OnVisit", this, &UIBattleJoinWindow::OnVisit};
    BackHandler onCancel_{"OnCancel", this, &UIBattleJoinWindow::OnCancel};
};
