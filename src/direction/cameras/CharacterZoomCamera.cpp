/*
 * Overwrites the view of the field's camera with a close one and puts the old one back later.
 * ZoomTo saves the view once and starts a countdown; OnFrame runs it down and calls Stop, which
 * restores the view and tells OnReverted. A drag halts the countdown and holds the distance until
 * the finger lifts. A saved origin_ is the sign that a zoom is on.
 */
#include "CharacterZoomCamera.h"

#include "core/input/InputControl.h"
#include "direction/cameras/CameraComponent.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Time.h"

COMPONENT(CharacterZoomCamera);

using Norwend::Zoz::InputControl;

FieldCameraControl* CharacterZoomCamera::Control() const {
    const auto* camera = GetObject().Find<CameraComponent>();
    return camera ? camera->GetCameraControl<FieldCameraControl>() : nullptr;
}
void CharacterZoomCamera::SetPositionLerpSpeed(float speed) {
    // Zero and less are ignored, and more than 1 becomes 1. A zoom that is already on keeps its
    // speed.
    if (speed > 0)
        positionLerpSpeed_ = std::min(speed, 1.0f);
}

void CharacterZoomCamera::OnShown() {
    InputControl::makeInstance();
    Follow(InputControl::GetInstance()->ScreenDragged, &CharacterZoomCamera::OnDragged);
    Follow(InputControl::GetInstance()->ScreenDragEnd, &CharacterZoomCamera::OnDragEnd);
}
void CharacterZoomCamera::OnHidden() {
    // The control outlives this component's turn, so the close view must not be left in it.
    Stop();
}

// ---- There and back

void CharacterZoomCamera::ZoomTo(float depth) {
    auto* control = Control();
    if (!control)
        return;
    left_ = Timeout;
    // A repeated call only renews the time. Saving again would take the close view for the usual
    // one.
    if (origin_)
        return;
    origin_ = control->Attribute;
    // The control holds its present depth and angle apart from its attributes. They go into the
    // saved copy, so that Apply can restore everything from it.
    origin_->Depth = control->Depth;
    origin_->VerticalAngle = control->VerticalAngle;
    CameraAttributeHolder view = control->Attribute;
    // Upright, forms lie below the face, and plaits reach to the chest.
    constexpr float kLower = 0.42f, kFurther = 1.8f;
    const bool isUpright = Display::IsUpright();
    const float height = isUpright ? Height - kLower : Height;
    view.HeightOffset = view.LookAtOffsetHeightMin = height;
    view.LookAtOffsetHeight = height * 0.7f;
    // Equal limits pin the depth. With the default height and distance, upright gives a height of
    // 1.18 and a depth of 1.44, otherwise 1.6 and 0.8.
    view.Depth = view.DepthMax = view.DepthMin = isUpright ? depth * kFurther : depth;
    view.PositionLerpSpeed = positionLerpSpeed_;
    view.VerticalAngleMin = -10;
    view.VerticalAngle = 2;
    Apply(view);
}
void CharacterZoomCamera::LookFrom(float angle) {
    isBeside_ = angle != 0;
    // Half a turn from behind the target is in front of its face, so 30 means 210 from behind.
    if (auto* control = Control())
        control->SetHorizontalAngle(control->GetHorizontalCameraAngleBehindTargetObject() + 180 + angle);
}
void CharacterZoomCamera::Apply(const CameraAttributeHolder& view) const {
    auto* control = Control();
    if (!control)
        return;
    control->Attribute = view;
    control->Depth = view.Depth;
    control->VerticalAngle = view.VerticalAngle;
}
void CharacterZoomCamera::Stop() {
    // Otherwise the end of a drag still going on would put the close depth into the restored view.
    draggedDepth_.reset();
    if (!origin_)
        return;
    // Emptied before OnReverted is called, so a Stop from there does nothing and a new zoom can
    // begin.
    Apply(*std::exchange(origin_, std::nullopt));
    if (isBeside_)
        LookFrom(0);
    if (OnReverted)
        OnReverted();
}
void CharacterZoomCamera::OnFrame() {
    // A Timeout of 0 never counts down, and the zoom then lasts until Stop is called.
    if (!origin_ || draggedDepth_ || left_ <= 0)
        return;
    left_ -= Time::Delta();
    if (left_ <= 0)
        Stop();
}

// ---- The player turns the camera: it keeps its distance meanwhile

void CharacterZoomCamera::OnDragged(SceneObject* startUi) {
    auto* control = Control();
    // Drags that begin on the UI don't count, and of one drag only the first event gets past here.
    if (startUi || !origin_ || draggedDepth_ || !control)
        return;
    isBeside_ = false;
    draggedDepth_ = control->Depth;
    // The goal becomes the depth reached so far; the intended one waits in draggedDepth_.
    control->Depth = control->CurrentDepth();
}
void CharacterZoomCamera::OnDragEnd() {
    if (!draggedDepth_)
        return;
    if (auto* control = Control())
        control->Depth = *draggedDepth_;
    draggedDepth_.reset();
    left_ = Timeout;
}
