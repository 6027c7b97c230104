/*
 * Declares the window for making a room. Setup must come first, as it brings the callback and
 * tells whether the dungeon allows private rooms. The input fields are not cleared by it, so later
 * code has to reckon with text and a tick from an earlier use.
 */
#pragma once
#include "engine/Ptr.h"
#include "masterdata/Forward.h"
#include "ui/windows/WindowBase.h"

class InputField;
class Label;
class Toggle;

namespace NorwendData {
struct InstanceDungeonData;
}

// The player names a new room, and may keep others out with a keyword. What he has written stays for the next time.
class UIInstanceDungeonRoomCreateWindow : public WindowBase {
public:
    using OnConfirm = Callback<const std::string&, const std::string&>;  // name and keyword
    // For a room open to all, the callback gets an empty keyword.
    void Setup(const NorwendData::InstanceDungeonData& dungeon, const OnConfirm& onConfirm);
    // The close button's OnClickClose ends up here too, since the call is virtual.
    void Close() override;

private:
    void OnWake() override;
    void OnCheckUsePassword();
    void OnClickStartButton();
    void OnClickClose() { Close(); }
    static std::string DefaultName();

    Bound<SceneObject> passwordOkContainer{"passwordOkContainer"}, passwordNgContainer{"passwordNgContainer"},
        passwordInputOn{"passwordInputOn"};
    Bound<InputField> roomNameInput{"roomNameInput"}, passwordInput{"passwordInput"};
    Bound<Label> explanationLabel{"explanationLabel"};
    Bound<Toggle> passwordCheckBox{"passwordCheckBox"};
    using Me = UIInstanceDungeonRoomCreateWindow;
    Handler onCheckUsePassword_{"OnCheckUsePassword", this, &Me::OnCheckUsePassword, Absent};
    Handler onClickStart_{"OnClickStartButton", this, &Me::OnClickStartButton};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};
    OnConfirm onClickConfirm;
    // False until Setup says otherwise, so a tick in the box has no effect before that.
    bool isPrivateRoomAvailable_ = false;
};
