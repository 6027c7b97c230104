#include "BillboardComponent.h"

#include "engine/Camera.h"
#include "engine/ComponentType.h"

COMPONENT(BillboardComponent);

void BillboardComponent::OnShown() {
    const auto* camera = Camera::Main();
    CameraTransform = camera ? &camera->GetObject() : nullptr;
    if (!camera)
        GetObject().SetActive(false);
}

void BillboardComponent::OnFrame() {
    if (!CameraTransform)
        return;
    const auto& camera = *CameraTransform;
    const Vector3 eye = camera.Position();
    if (mode == Mode::Default)
        GetObject().SetRotation(camera.Rotation());
    else if (mode == Mode::Full)
        GetObject().SetRotation(Quaternion::Look(camera.Up(), -camera.Forward()));
    else
        GetObject().LookAt({eye.x, GetObject().Position().y, eye.z});
}
