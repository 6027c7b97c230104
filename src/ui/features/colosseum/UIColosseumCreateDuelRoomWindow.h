#pragma once
#include "ui/windows/WindowBase.h"

class InputField;
class Label;
class Toggle;
class UIDuelTerms;

// Opens a room for a duel with a friend, on the terms of the player. They are those of the last time at first.
class UIColosseumCreateDuelRoomWindow : public WindowBase {
public:
    void Open() override;

private:
    void OnClickOK();
    void OnClickCancel() { Close(); }
    void UpdateLimitationMenu();

    Bound<UIDuelTerms> terms{"terms"};
    Bound<InputField> chatInput{"chatInput"};
    Bound<Toggle> watcherToggle{"watcherToggle"}, blindCardToggle{"blindCardToggle"};
    Bound<Label> deckCapacityLabel{"deckCapacityLabel"};
    Bound<SceneObject> limitParamContainer{"limitParamContainer"}, deckCapacityContainer{"deckCapacityContainer"};
    Handler onClickOk_{"OnClickOK", this, &UIColosseumCreateDuelRoomWindow::OnClickOK};
    BackHandler onClickCancel_{"OnClickCancel", this, &UIColosseumCreateDuelRoomWindow::OnClickCancel};
};
