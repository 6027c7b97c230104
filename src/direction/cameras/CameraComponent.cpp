#include "CameraComponent.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

COMPONENT(CameraComponent);

void CameraComponent::AttachCameraControl(CameraAttributeHolder) {
    NOT_BUILT("CameraComponent::AttachCameraControl");
}
void CameraComponent::SetDirectAttribute(const CameraDirectAttributeHolder& attributes) {
    if (control_)
        control_->DirectCameraData = attributes;
}
void CameraComponent::SetCameraControl(std::shared_ptr<CameraControl> control) {
    control_ = std::move(control);
}
void CameraComponent::DetachCameraControl() {
    if (const auto control = std::exchange(control_, nullptr))
        control->FinalizeCameraControl();
}
void CameraComponent::OnLateFrame() {
    if (const auto control = control_; control && !Stop)
        control->OnUpdate();
}

// ---- What it looks at

void CameraComponent::SetTargetObject(ObjectOrNull target) {
    if (control_)
        control_->SetTargetObject(target);
}
void CameraComponent::AttachSecondaryTargetObject(SceneObject& target) {
    if (control_ && !control_->SecondaryTargetObject)
        control_->SecondaryTargetObject = target;
}
void CameraComponent::DetachSecondaryTargetObject(const SceneObject& target) {
    if (control_ && control_->SecondaryTargetObject == &target)
        control_->SecondaryTargetObject = nullptr;
}
void CameraComponent::DetachForceSecondaryTargetObject() {
    if (control_)
        control_->SecondaryTargetObject = nullptr;
}
void CameraComponent::SetTargetOffset(Vector3 offset) {
    if (control_)
        control_->CameraTargetPositionOffset = offset;
}
Vector3 CameraComponent::GetCameraTargetPosition() const {
    return control_ ? control_->GetCameraTargetPosition() : Vector3();
}
