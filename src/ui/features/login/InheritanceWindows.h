#pragma once
#include "core/WindowIndex.h"
#include "protocol/Forward.h"
#include "ui/windows/CommunicationWaiting.h"
#include "ui/windows/ScreenHold.h"

class Button;
class Grid;
class InputField;

// How a player's account moves to another device. The old device registers it on the account service's page, the new
// one restores it with the token that the player got there.

class UIInheritanceMenu : public WindowBase {
public:
    static void Show(bool openedInGame, std::optional<WindowIndex> previousWindow);
    void SetUp(bool openedInGame);
    bool IsOpenedInGame() const { return isOpenedInGame; }

private:
    void OnClickRegistButton();
    void OnClickInheritFormButton();
    void OnClickHelpButton();
    void OnClose();

    bool isOpenedInGame = false;
    WhileShown screen_{this,
                       {ScreenState::EffectBlur, WindowIndex::GameMenu, WindowIndex::CharacterWindow,
                        FieldMenuPart::HideFieldUIElements, FieldMenuPart::ForceCloseFieldMenuBar}};
    Bound<SceneObject> formButton{"formButton"};
    Bound<Grid> buttonGrid{"buttonGrid", Absent};
    Bound<SceneObject> descriptionInGame{"descriptionInGame", Absent}, descriptionAtTitle{"descriptionAtTitle", Absent};
    Handler onClickRegisterButton_{"OnClickRegistButton", this, &UIInheritanceMenu::OnClickRegistButton};
    Handler onClickInheritFormButton_{"OnClickInheritFormButton", this, &UIInheritanceMenu::OnClickInheritFormButton};
    Handler onClickHelpButton_{"OnClickHelpButton", this, &UIInheritanceMenu::OnClickHelpButton};
    BackHandler onClose_{"OnClose", this, &UIInheritanceMenu::OnClose};
};

// Takes the token and restores the account.
class UIInheritFormWindow : public WindowBase {
public:
    static void OpenSite();  // where the player gets the token
    void SetUp();

private:
    void OnShown() override;
    void OnHidden() override;
    void SetToken(const std::string& token);
    void EnableSubmitButton(bool enabled);
    void OnChangeFormInput();
    void OnSubmit();
    void Restore();
    void TakeOver();
    void OnClickCoordinationButton() { OpenSite(); }
    void OnClose();

    Bound<InputField> formInput{"formInput"};
    Bound<Button> submitButton{"submitButton"};
    CommunicationWaiting::Hold connecting_;
    Handler onChangeFormInput_{"OnChangeFormInput", this, &UIInheritFormWindow::OnChangeFormInput, Absent};
    Handler onSubmit_{"OnSubmit", this, &UIInheritFormWindow::OnSubmit};
    Handler onClickCoordinationButton_{"OnClickCoordinationButton", this,
                                       &UIInheritFormWindow::OnClickCoordinationButton};
    BackHandler onClose_{"OnClose", this, &UIInheritFormWindow::OnClose};
};

// Reminds players whose account could be lost with their device.
class UIInheritAnnouncementWindow : public WindowBase {
private:
    void OnClickInheritance();
    void OnClose();

    Handler onClickInheritance_{"OnClickInheritance", this, &UIInheritAnnouncementWindow::OnClickInheritance};
    BackHandler onClose_{"OnClose", this, &UIInheritAnnouncementWindow::OnClose};
};
