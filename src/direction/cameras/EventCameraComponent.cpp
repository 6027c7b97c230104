#include "EventCameraComponent.h"

#include "core/Constants.h"
#include "direction/cameras/CameraComponent.h"
#include "direction/cameras/CameraRootComponent.h"
#include "direction/cameras/CameraUtil.h"
#include "engine/Animation.h"
#include "engine/ComponentType.h"
#include "engine/Until.h"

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

// ---- Clips

void EventCameraComponent::SetSingleAnimation(const Shared<AnimationClip>& clip) {
    RemoveSingleAnimation();
    if (cameraAnim)
        cameraAnim->AddClip(clip, SingleAnimationName);
}
void EventCameraComponent::RemoveAnimationClip(const std::string& name) {
    if (cameraAnim)
        cameraAnim->RemoveClip(name);
}
void EventCameraComponent::PlaySingleAnimation() {
    if (cameraAnim)
        cameraAnim->Play(SingleAnimationName);
}
bool EventCameraComponent::IsAnimationPlaying() const {
    return cameraAnim && cameraAnim->IsPlaying();
}

Routine EventCameraComponent::InitializeCameraForSingleAnimationHead(Shared<AnimationClip> clip) {
    SetSingleAnimation(clip);
    PlaySingleAnimation();
    co_await NextFrame();
    if (!cameraAnim)
        co_return;
    cameraAnim->Rewind(SingleAnimationName);
    cameraAnim->Sample();
    cameraAnim->Stop();
}
Routine EventCameraComponent::WaitForAnimation() {
    co_await Until([this] { return !IsAnimationPlaying(); });
}
