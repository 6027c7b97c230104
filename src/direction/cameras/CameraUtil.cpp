#include "CameraUtil.h"

#include "direction/cameras/CameraComponent.h"
#include "direction/cameras/CameraEffectComponent.h"
#include "direction/cameras/CameraRootComponent.h"
#include "direction/cameras/InGameMainCamera.h"
#include "direction/cameras/ShakeEffectComponent.h"
#include "engine/Camera.h"
#include "engine/Scene.h"

static InGameMainCamera* Main() {
    const auto* camera = Camera::Main();
    return camera ? &camera->GetObject().Require<InGameMainCamera>() : nullptr;
}
void CameraUtil::SetEffectBlurEnabled(bool enabled) {
    if (auto* main = Main())
        enabled ? main->OnOpenMenu() : main->OnCloseMenu();
}
void CameraUtil::RenderingEnabled(RendererDisableFlag flag, bool enable) {
    if (auto* main = Main())
        main->RequestSwitchRenderingEnable(static_cast<int>(flag), enable);
}

// ---- Finding them

Ref<CameraRootComponent> CameraUtil::FindCameraRoot() {
    const auto* root = currentScene ? currentScene->FindObject("CameraRoot") : nullptr;
    return root ? root->Find<CameraRootComponent>() : nullptr;
}

Ref<CameraComponent> CameraUtil::FindCameraComponent() {
    static Ref<CameraComponent> found;
    if (!found && currentScene)
        found = currentScene->Find<CameraComponent>(true);
    return found;
}

CameraControl* CameraUtil::GetCameraControl() {
    const auto camera = FindCameraComponent();
    return camera ? camera->GetCameraControl() : nullptr;
}

Ref<CameraEffectComponent> CameraUtil::FindCameraEffectComponent() {
    const auto* main = Camera::Main();
    return main ? main->GetObject().Find<CameraEffectComponent>() : nullptr;
}

Ref<ShakeEffectComponent> CameraUtil::GetShakeEffectComponent() {
    const auto root = FindCameraRoot();
    return root ? &root->GetObject().Require<ShakeEffectComponent>() : nullptr;
}

// ---- What it looks at

void CameraUtil::SetTargetObject(ObjectOrNull target) {
    if (const auto camera = FindCameraComponent())
        camera->SetTargetObject(target);
}
void CameraUtil::SetTargetOffset(Vector3 offset) {
    if (const auto camera = FindCameraComponent())
        camera->SetTargetOffset(offset);
}
void CameraUtil::SetCameraEnableInteractive(bool enable) {
    if (auto* control = GetCameraControl())
        control->EnableInteractive = enable;
}
void CameraUtil::SwitchEventCamera(bool isSwitch) {
    if (const auto root = FindCameraRoot())
        root->SwitchEventCamera(isSwitch);
}
