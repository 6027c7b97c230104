/*
 * Turns drags, pinches and the wheel into goals for a model's rotation and its camera's field of
 * view, which OnFrame then approaches a step each frame. Height is different: it goes to the model
 * at once. SetUp has to come first, since it hands over model and camera and notes the defaults
 * that zoom and limits are counted from. After it, SetVerticalMovableRange opens the vertical room
 * and SetInputActive lets input through.
 */
#include "UIModelTransformComponent.h"

#include "core/input/InputControl.h"
#include "engine/Camera.h"
#include "engine/ComponentType.h"
#include "engine/Input.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/PersonTableData.h"

using namespace Norwend::Zoz;

COMPONENT(UIModelTransformComponent);

void UIModelTransformComponent::OnWake() {
    const auto take = [](Setting<float>& value, float setting) {
        if (setting > 0)
            value = setting;
    };
    take(ZoomScaleMax, GameSettingsHelper::ModelViewZoomMax());
    take(ZoomScaleMin, GameSettingsHelper::ModelViewZoomMin());
    take(multiZoomCoeficient, GameSettingsHelper::ModelViewZoomSpeedFinger());
    take(mouseScrollCoeficient, GameSettingsHelper::ModelViewZoomSpeedMouse());
}

void UIModelTransformComponent::OnShown() {
    InputControl::makeInstance();
    Follow(InputControl::GetInstance()->ScreenScrolled, &UIModelTransformComponent::OnScrolled);
}
// ---- Its model

static void SetHeight(SceneObject& object, float y) {
    const Vector3 place = object.LocalPosition();
    object.SetLocalPosition({place.x, y, place.z});
}

void UIModelTransformComponent::SetUp(SceneObject& target, Camera& camera, bool reset) {
    target_ = target;
    viewCamera_ = camera;
    defaultFov_ = camera.fieldOfView;
    defaultLocalPositionY_ = target.LocalPosition().y;
    if (reset || zoomFov_ == 0)  // there was none before
        ResetCam(defaultLocalPositionY_, defaultFov_, target.LocalRotation());
    SetHeight(target, posY_);
    camera.fieldOfView = zoomFov_;
    target.SetLocalRotation(rotation_);
    // SetVerticalMovableRange has to be called after this: it counts from the default height noted
    // above, and until then both limits are 0 and leave no vertical room.
    downwardScrollLimit_ = upwardScrollLimit_ = 0;
}

void UIModelTransformComponent::ResetCam(float verticalPosition, float fieldOfView, const Quaternion& rotation) {
    posY_ = verticalPosition;
    zoomFov_ = fieldOfView;
    rotation_ = rotation;
}

void UIModelTransformComponent::SetVerticalMovableRange(const NorwendData::PersonTableData& person) {
    const float height = std::abs((person.height + person.addUiHeight) * person.modelScale);
    downwardScrollLimit_ = defaultLocalPositionY_ - height * underLimit;
    upwardScrollLimit_ = defaultLocalPositionY_ + height * upLimit;
}

void UIModelTransformComponent::SetFovToDefault() {
    if (viewCamera_)
        viewCamera_->fieldOfView = zoomFov_ = defaultFov_;
}

void UIModelTransformComponent::SetInputActive(bool active) {
    // Only the change from off to on resets the goals; taking the model's present rotation keeps
    // it from swinging to an old one.
    if (!std::exchange(canInput_, active) && active && target_)
        ResetCam(target_->LocalPosition().y, defaultFov_, target_->LocalRotation());
}

void UIModelTransformComponent::OnFrame() {
    if (!target_ || !viewCamera_ || !canInput_)
        return;
    // Each speed is the share of the remaining way covered in a frame: at 0.33, a zoom that is 9
    // degrees off is about 6 off after one frame and 4 after two.
    target_->SetLocalRotation(Slerp(target_->LocalRotation(), rotation_, RotationLerpSpeed));
    viewCamera_->fieldOfView = Maths::Lerp(viewCamera_->fieldOfView, zoomFov_, ZoomLerpSpeed);
}

// ---- One finger

void UIModelTransformComponent::OnDrag(Vector2 delta) {
    if (!target_ || !canInput_)
        return;
    // Fingers that are being lifted don't count, and none at all is handled like one.
    std::vector<Vector2> fingers;
    for (const Touch& touch : Input::Touches())
        if (touch.phase < TouchPhase::Ended)
            fingers.push_back(touch.position);
    if (fingers.size() < 2)
        HandleSingleTouch(delta);
    else
        HandleMultiTouch(fingers[0], fingers[1]);
}

void UIModelTransformComponent::HandleSingleTouch(Vector2 delta) {
    const Quaternion step = RotateAxis == RotateAxisType::WorldAxis ? AboutWorldAxis(delta) : AboutOwnAxis(delta);
    // Starts from the rotation shown now, not from the old goal, so what was left of that is
    // dropped.
    rotation_ = step * target_->LocalRotation();
    HandleSingleVerticalMove(delta.y * singleVerticalMoveCoeficient);
}

// Only the longer direction of the drag counts: 20 pixels sideways and 5 down turn by 10 degrees
// about the model's up axis, with the sign swapped while that axis points down.
Quaternion UIModelTransformComponent::AboutOwnAxis(Vector2 delta) const {
    const Vector3 up = target_->LocalRotation() * Vector3::Up();
    if (std::abs(delta.x) > std::abs(delta.y))
        return FreezeRotationX ? Quaternion() : Quaternion::AngleAxis(delta.x * ScrollFactor * (up.y < 0 ? 1 : -1), up);
    return FreezeRotationY ? Quaternion() : Quaternion::AngleAxis(delta.y * ScrollFactor, Vector3::Right());
}
Quaternion UIModelTransformComponent::AboutWorldAxis(Vector2 delta) const {
    // The threshold is not subtracted: 10 pixels give nothing, 12 give 6 degrees.
    const auto angle = [this](float way, bool isFrozen) {
        return isFrozen || std::abs(way) <= roateDiffElipsonWorld ? 0 : way * ScrollFactor;
    };
    return Quaternion::Euler(angle(delta.y, FreezeRotationX), -angle(delta.x, FreezeRotationY), 0);
}

// From afar all of it is seen, and it stays in its place.
void UIModelTransformComponent::HandleSingleVerticalMove(float delta) {
    // With a default of 35 degrees and a ZoomScaleMax of 3.5 the range is -25, so a goal of 20
    // gives a nearness of 0.6; a goal wider than the default clamps to 0.
    const float range = minFov() - defaultFov_;
    const float nearness = range == 0 ? 0 : Maths::Clamp01((zoomFov_ - defaultFov_) / range);
    posY_ = Maths::Clamp(target_->LocalPosition().y + delta, nearness * downwardScrollLimit_,
                         nearness * upwardScrollLimit_);
    SetHeight(*target_, posY_);
}

// ---- Two fingers, and the wheel

void UIModelTransformComponent::HandleMultiTouch(Vector2 first, Vector2 second) {
    const Vector2 way = first - second;
    const float distance = way.Length(), angle = std::atan2(way.y, way.x) * Maths::kRadiansToDegrees;
    // A distance of 0 means that the pinch has just begun. The first call only records, or the
    // zoom would jump by the whole distance.
    const float before = std::exchange(lastPinchDistance_, distance);
    const float angleBefore = std::exchange(lastPinchAngle_, angle);
    if (before == 0)
        return;
    if (enablePinchZoom && std::abs(distance - before) > multiTouchElpson)
        ZoomBy((distance - before) * multiZoomCoeficient);
    if (enableRotationGesture && std::abs(angle - angleBefore) > multiTouchElpson)
        rotation_ = Quaternion::AngleAxis((angle - angleBefore) * multiRotateCoeficient, Vector3::Forward()) *
                    target_->LocalRotation();
}

void UIModelTransformComponent::OnScrolled(SceneObject* ui, float amount) {
    if (ui == &GetObject() && target_ && canInput_ && amount != 0 && enableScrollZoom)
        ZoomBy(mouseScrollCoeficient * amount);
}

// Positive degrees narrow the view and so bring the model nearer. The goal changes first because
// the vertical move reads it.
void UIModelTransformComponent::ZoomBy(float degrees) {
    zoomFov_ = Maths::Clamp(zoomFov_ - degrees, minFov(), maxFov());
    HandleSingleVerticalMove(0);  // from further away it has less room
}
