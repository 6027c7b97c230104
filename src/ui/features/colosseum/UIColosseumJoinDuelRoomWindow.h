/*
 * Declares the window for joining or watching a friend's room; the type picks the title, the
 * buttons and the confirmation. The first click on join or watch goes to ShowConfirmation and the
 * second to Enter, so both ways share the same two methods.
 */
#pragma once
#include "ui/windows/WindowBase.h"

class Button;
class InputField;
class Label;
class Toggle;

// Leads into the room of a friend who has told its password. First it is typed, then confirmed.
class UIColosseumJoinDuelRoomWindow : public WindowBase {
public:
    enum class OpenType { Join, Watch };
    // Also brings back the password step and clears the toggles, so it can start the window over.
    void Setup(OpenType type);

private:
    void ShowConfirmation();
    void OnChangeToggle();
    void Enter();
    void OnClickCancel() { Close(); }

    Bound<Label> titleLabel{"titleLabel"};
    Bound<InputField> chatInput{"chatInput"};
    Bound<SceneObject> inputObject{"inputObject"}, joinObject{"joinObject"}, join2Object{"join2Object"},
        watchObject{"watchObject"}, watch2Object{"watch2Object"};
    Bound<Toggle> joinToggle{"joinToggle"}, watchToggle{"watchToggle"};
    Bound<Button> joinButton{"joinButton"}, watchButton{"watchButton"};
    using Me = UIColosseumJoinDuelRoomWindow;
    Handler onClickJoin_{"OnClickJoin", this, &Me::ShowConfirmation}, onClickJoin2_{"OnClickJoin2", this, &Me::Enter},
        onClickWatch_{"OnClickWatch", this, &Me::ShowConfirmation}, onClickWatch2_{"OnClickWatch2", this, &Me::Enter},
        onChangeToggle_{"OnChangeToggle", this, &Me::OnChangeToggle};
    BackHandler onClickCancel_{"OnClickCancel", this, &Me::OnClickCancel};
    OpenType type_ = OpenType::Join;
};
