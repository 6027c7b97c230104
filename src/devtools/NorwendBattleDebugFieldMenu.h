/*
 * Declares a window whose methods are reached through named handlers and whose widgets are reached
 * through named bindings. OnShown and OnHidden carry values between the widgets and the battle's
 * tuning, and the click handlers change single values in between. The names in quotes are plain
 * strings, so the compiler doesn't notice when one of them no longer fits.
 */
#pragma once
#include "ui/windows/WindowBase.h"

// Names are enough here, since the bindings are only used in the .cpp, which includes the full
// types.
class InputField;
class Label;
class UIOptionSettingSlider;

// Tunes a battle between Norwends while it goes on, for developers. Points of the sliders are tenths.
class NorwendBattleDebugFieldMenu : public WindowBase {
private:
    using Me = NorwendBattleDebugFieldMenu;
    void OnShown() override;
    void OnHidden() override;
    void ShowSwitches();
    void ShowRotation();
    void OnClickFovRecoil();
    void OnClickCameraZRecoil();
    void OnClickShowDistance();
    void OnClickShowUIFieldObjInfo();
    void OnClickUseDebugRot();
    void OnDebugAutoFireIntervalInputChanged();
    void OnFrame() override;
    void OnClickClose() { Close(); }

    Bound<SceneObject> FovRecoilCheckRootObj{"FovRecoilCheckRootObj"}, CameraZRecoilRootObj{"CameraZRecoilRootObj"},
        showDistanceRootObj{"showDistanceRootObj"}, showFieldUIRootObj{"showFieldUIRootObj"};
    Bound<UIOptionSettingSlider> allyDebugDamageRateBar{"allyDebugDamageRateBar"},
        enemyDebugDamageRateBar{"enemyDebugDamageRateBar"}, verticalRotBar{"verticalRotBar"}, horRotBar{"horRotBar"};
    Bound<Label> allyDebugDamageRateLabel{"allyDebugDamageRateLabel"},
        enemyDebugDamageRateLabel{"enemyDebugDamageRateLabel"}, verticalRotLabel{"verticalRotLabel"},
        horRotLabel{"horRotLabel"}, usingDebugRotlabel{"usingDebugRotlabel"};
    Bound<InputField> debugAutoFireIntervalInput{"debugAutoFireIntervalInput"};
    // Each handler ties a name to a method of this object. The members are named more freely than
    // the methods: onClickRoll_ runs OnClickCameraZRecoil.
    Handler onClickFov_{"OnClickFovRecoil", this, &Me::OnClickFovRecoil},
        onClickRoll_{"OnClickCameraZRecoil", this, &Me::OnClickCameraZRecoil},
        onClickDistance_{"OnClickShowDistance", this, &Me::OnClickShowDistance},
        onClickInfo_{"OnClickShowUIFieldObjInfo", this, &Me::OnClickShowUIFieldObjInfo},
        onClickRotation_{"OnClickUseDebugRot", this, &Me::OnClickUseDebugRot},
        onInterval_{"OnDebugAutoFireIntervalInputChanged", this, &Me::OnDebugAutoFireIntervalInputChanged, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};
};
