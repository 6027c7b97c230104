/*
 * Lets the commands of an event scene take over the camera, move it and give it back.
 * SwitchEventSceneCamera puts an EventSceneCameraControl in place of the current control and
 * remembers that one; the other camera commands work on this control and do nothing if it is not
 * in charge. Motions share one course: Begin notes the start, Apply sets the state for a rate from
 * 0 to 1, and the end is applied when the command is disabled.
 */
#include "CameraCommands.h"

#include "direction/cameras/CameraComponent.h"
#include "direction/cameras/CameraRootComponent.h"
#include "direction/cameras/CameraUtil.h"
#include "direction/cameras/EventSceneCameraControl.h"
#include "direction/cameras/PostEffectCamera.h"
#include "direction/cameras/ShakeEffectComponent.h"
#include "direction/events/EventSceneSystem.h"
#include "masterdata/lookups/Effects.h"
#include "world/objects/EventCharacterData.h"

using namespace Norwend::Zoz;

namespace EventScene {

// ---- Taking it over

// Null while somebody else has the camera.
static std::shared_ptr<EventSceneCameraControl> SceneControl() {
    const auto camera = CameraUtil::FindCameraComponent();
    return camera ? std::dynamic_pointer_cast<EventSceneCameraControl>(camera->Control()) : nullptr;
}

void SwitchEventSceneCamera::OnEnable() {
    const auto camera = CameraUtil::FindCameraComponent();
    if (!camera)
        return;
    const auto before = camera->Control();
    if (before)
        before->EndFlights();
    // Kept in two places on purpose: the camera's copy may be exchanged during the scene, and
    // GiveBack compares it with before_ to notice that.
    camera->BeforeEventControl = before_ = before;
    Control = std::make_shared<EventSceneCameraControl>(camera->GetObject(), CurrentSystem());
    auto& eye = Control->Root();
    if (before)
        Control->LoadCameraData(before->Attribute);
    // Read after the old control's data is loaded and before the cut, so that these are the values
    // of the view before the scene. GiveBack writes them back.
    PrePos = eye.LocalPosition();
    PreAngles = eye.LocalAngles();
    PreFov = Control->FieldOfView();
    Control->CutTo(Pos, Angles);
    Control->SetFieldOfView(Fov);
    camera->SetCameraControl(Control);
    RefreshDistanceClipCtrl();
}
void SwitchEventSceneCamera::OnDisable() {
    GiveBack();
    RefreshDistanceClipCtrl();
}
void SwitchEventSceneCamera::GiveBack() {
    const auto camera = CameraUtil::FindCameraComponent();
    // Emptied before the tests, so a second call finds no control and changes nothing.
    const auto control = std::exchange(Control, nullptr);
    if (!camera || !camera->BeforeEventControl || !control)
        return;
    // The old view is put back first; the control that returns then goes on from where it was
    // left.
    control->Root().SetLocalPosition(PrePos);
    control->Root().SetLocalAngles(PreAngles);
    control->SetFieldOfView(PreFov);
    const auto next = std::exchange(camera->BeforeEventControl, nullptr);
    camera->SetCameraControl(next);
    if (next != std::exchange(before_, nullptr))  // the scene has come back to a map with another one
        next->InitializeCameraPosition();
}

void SetCameraPosition::OnEnable() {
    const auto control = SceneControl();
    if (!control)
        return;
    control->CutTo(Pos, Angles);
    RefreshDistanceClipCtrl();
}

// ---- Moving it

void CameraMotion::OnEnable() {
    Control = SceneControl();
    if (!Control)
        return;
    Begin(*Control);
    // A short command is at its end at once. Others show their start now and get further in
    // OnUpdate.
    Apply(*Control, IsShort() ? 1.0f : 0.0f);
}
void CameraMotion::OnUpdate(bool /*isEventProcessWait*/) {
    if (Control)
        Apply(*Control, Progress());
}
void CameraMotion::OnDisable() {
    // Updates may stop a little before the end, so the last state is set here. It is left out if
    // another control has the camera by now, which this motion must not disturb.
    if (const auto control = std::exchange(Control, nullptr); control && control == SceneControl())
        Apply(*control, 1);
}

void RotateCamera::Begin(EventSceneCameraControl& control) {
    StartEulerAngles = control.Angles();
}
void RotateCamera::Apply(EventSceneCameraControl& control, float rate) {
    // Angles are blended as plain numbers: from 10 to 50 a rate of 0.25 gives 20. From 350 to 10
    // it turns back through 180; the short way needs 370 as its goal.
    control.TurnTo(StartEulerAngles + (EulerAngles - StartEulerAngles) * rate);
}

void AddRotateCamera::Begin(EventSceneCameraControl& control) {
    StartEulerAngles = control.Angles();
}
void AddRotateCamera::Apply(EventSceneCameraControl& control, float rate) {
    // The goal is relative to the start, so adding 360 makes one full turn.
    control.TurnTo(StartEulerAngles + AddEulerAngles * rate);
}

void ChangeFOV::Begin(EventSceneCameraControl& control) {
    // A start that is absent or negative means the angle the camera has at this moment.
    from_ = StartFOV.value_or(-1);
    if (from_ < 0)
        from_ = control.FieldOfView();
}
void ChangeFOV::Apply(EventSceneCameraControl& control, float rate) {
    control.SetFieldOfView(Maths::Lerp(from_, EndFOV, rate));
}

void SimpleMoveCamera::Begin(EventSceneCameraControl& /*control*/) {
    path_ = ScenePath(MovePoints, CurveSplit);
}
void SimpleMoveCamera::Apply(EventSceneCameraControl& control, float rate) {
    // A path that yields no position leaves the camera where it is.
    if (const auto position = path_.At(rate))
        control.MoveTo(*position);
}

// ---- What it looks at, and how

void SetCameraTarget::OnEnable() {
    Control = SceneControl();
    if (!Control)
        return;
    // If nobody has this ObjectId the target stays as it was, but the offset is set all the same.
    if (const auto target = CurrentSystem().GetCharaData(ObjectId))
        Control->SetTargetObject(target->GetObject());
    Control->CameraTargetPositionOffset = OffSet;
}
void SetCameraTarget::OnDisable() {
    if (const auto control = std::exchange(Control, nullptr))
        control->SetTargetObject(nullptr);
}

void ActivateCameraEffect::OnEnable() {
    const auto root = CameraUtil::FindCameraRoot();
    const auto row = ShakeCameraHelper::GetShakeCameraRowData(CameraEffectCode);
    // Code 0, an unknown code or a camera without its normal root means no shaking. The root is
    // tested before its position is read.
    if (CameraEffectCode && root && root->NormalCameraRoot && row)
        CameraUtil::GetShakeEffectComponent()->StartEffect(*row, root->NormalCameraRoot->GetObject().Position());
}

void SetPostEffect::OnEnable() {
    CameraUtil::SetPostEffect(PostEffectCode, PostEffectSceneType::EventScene, false);
}

}  // namespace EventScene
