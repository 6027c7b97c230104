/*
 * Shows the values of NorwendBattleTuning on sliders, switches and one input field, and writes
 * changes back to those shared statics. OnShown fills the window from them. A switch or the
 * interval takes effect at once, while the slider values wait for OnHidden, except that
 * OnClickUseDebugRot takes the rotation when it is turned on. OnFrame only writes the numbers
 * beside the sliders.
 */
#include "NorwendBattleDebugFieldMenu.h"

#include "battle/norwend/NorwendBattleInput.h"
#include "battle/norwend/NorwendBattleTuning.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/ParseText.h"
#include "engine/TextFormat.h"
#include "ui/widgets/UIOptionSettingSlider.h"

COMPONENT(NorwendBattleDebugFieldMenu);

using Tuning = NorwendBattleTuning;

// In single precision: 0.7 is 7 points each time.
static int ToPoints(float value) {
    const float points = value * 10;
    // The cast cuts off what is finer than a tenth: 0.75 gives 7.5 and so 7 points, of which
    // ValueOf makes 0.7.
    return static_cast<int>(points);
}
static float ValueOf(const UIOptionSettingSlider& slider) {
    return static_cast<float>(slider.PointValue()) / 10;
}

void NorwendBattleDebugFieldMenu::OnShown() {
    ShowSwitches();
    allyDebugDamageRateBar->SetPointValue(ToPoints(Tuning::AllyDebugDamageRate));
    enemyDebugDamageRateBar->SetPointValue(ToPoints(Tuning::EnemyDebugDamageRate));
    debugAutoFireIntervalInput->SetValue(FormatText("{0}", Tuning::max_auto_fire_change_interval), false);
    const auto battle = NorwendBattleManager::GetInstance();
    const auto mode = battle ? battle->CurrentCameraMode() : NorwendBattleCameraMode::NormalPlay;
    // Without a rotation speed of its own the tuning holds nothing, so the sliders begin at what
    // the battle's camera mode uses. With no battle at all that is NormalPlay.
    const Vector2 speed = Tuning::rotationSpeed.value_or(NorwendBattleInput::UsualRotationSpeed(mode));
    verticalRotBar->SetPointValue(ToPoints(speed.y));
    horRotBar->SetPointValue(ToPoints(speed.x));
    ShowRotation();
}
void NorwendBattleDebugFieldMenu::OnHidden() {
    if (!allyDebugDamageRateBar || !enemyDebugDamageRateBar || !horRotBar || !verticalRotBar)
        return;  // the whole window goes
    Tuning::AllyDebugDamageRate = ValueOf(*allyDebugDamageRateBar);
    Tuning::EnemyDebugDamageRate = ValueOf(*enemyDebugDamageRateBar);
    // Only a speed that is in use is replaced. Otherwise a mere look at this window would turn the
    // override on.
    if (Tuning::rotationSpeed)
        Tuning::rotationSpeed = {ValueOf(*horRotBar), ValueOf(*verticalRotBar)};
}
void NorwendBattleDebugFieldMenu::OnFrame() {
    const auto show = [](Label& label, const UIOptionSettingSlider& bar) {
        // Read from the slider in every frame, so no handler for its moves is needed: 7 points are
        // written as 0.70.
        label.text = FormatText("{0:0.00}", ValueOf(bar));
    };
    show(*allyDebugDamageRateLabel, *allyDebugDamageRateBar);
    show(*enemyDebugDamageRateLabel, *enemyDebugDamageRateBar);
    show(*verticalRotLabel, *verticalRotBar);
    show(*horRotLabel, *horRotBar);
}

// ---- Switches

void NorwendBattleDebugFieldMenu::ShowSwitches() {
    // All four marks are set from the flags each time, so a click has only to flip its flag and
    // call this.
    FovRecoilCheckRootObj->SetActive(Tuning::useCameraFovRecoil);
    CameraZRecoilRootObj->SetActive(Tuning::userCameraZRecoil);
    showDistanceRootObj->SetActive(Tuning::showDistance);
    showFieldUIRootObj->SetActive(Tuning::showDebugFieldUIInfo);
}
void NorwendBattleDebugFieldMenu::OnClickFovRecoil() {
    Tuning::useCameraFovRecoil = !Tuning::useCameraFovRecoil;
    ShowSwitches();
}
void NorwendBattleDebugFieldMenu::OnClickCameraZRecoil() {
    Tuning::userCameraZRecoil = !Tuning::userCameraZRecoil;
    ShowSwitches();
}
void NorwendBattleDebugFieldMenu::OnClickShowDistance() {
    Tuning::showDistance = !Tuning::showDistance;
    ShowSwitches();
}
void NorwendBattleDebugFieldMenu::OnClickShowUIFieldObjInfo() {
    Tuning::showDebugFieldUIInfo = !Tuning::showDebugFieldUIInfo;
    ShowSwitches();
}

// ---- Numbers

void NorwendBattleDebugFieldMenu::OnDebugAutoFireIntervalInputChanged() {
    // Text that gives no number leaves the last interval as it is, for instance while somebody is
    // still typing.
    if (const auto seconds = ParseNumber<float>(debugAutoFireIntervalInput->Value()))
        Tuning::max_auto_fire_change_interval = *seconds;
}
void NorwendBattleDebugFieldMenu::ShowRotation() {
    usingDebugRotlabel->text = Tuning::rotationSpeed ? "using" : "notusing";
}
void NorwendBattleDebugFieldMenu::OnClickUseDebugRot() {
    // An empty optional means "not in use". Turning it on takes x from the horizontal slider and y
    // from the vertical one.
    if (Tuning::rotationSpeed)
        Tuning::rotationSpeed.reset();
    else
        Tuning::rotationSpeed = {ValueOf(*horRotBar), ValueOf(*verticalRotBar)};
    ShowRotation();
}
