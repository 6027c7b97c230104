#include "EventCameraComponent.h"

#include "core/constants/TagName.h"
#include "direction/cameras/CameraComponent.h"
#include "direction/cameras/CameraRootComponent.h"
#include "direction/cameras/CameraUtil.h"
#include "engine/Camera.h"
#include "engine/ComponentType.h"

COMPONENT(EventCameraComponent);

Ref<Camera> EventCameraComponent::EventCamera() const {
    for (const auto* child : GetObject().Children())
        if (child->tag == TagName::EventCamera)
            return child->Find<Camera>();
    return nullptr;
}

void EventCameraComponent::SyncMainCamera() {
    const auto root = CameraUtil::FindCameraRoot();
    if (!root || !root->NormalCameraRoot)
        return;
    const auto& normal = *root->NormalCameraRoot;
    GetObject().SetLocalPose(normal.GetObject().LocalPose());
    if (const auto camera = EventCamera(); camera && normal.mainCamera)
        camera->GetObject().SetLocalPose(normal.mainCamera->GetObject().LocalPose());
}
