/*
 * Gives the rest of the game static calls that find the right camera object at the time of the
 * call and pass the request on. Blur, drawing and camera effects go through the main camera,
 * colours through the instance of PostEffectCamera, and target and switching through the rig in
 * the current scene. Each step of a search can come back empty, and the request is then dropped or
 * answered with null or false.
 */
#include "CameraUtil.h"

#include "core/SceneObjectExtensions.h"
#include "direction/cameras/CameraComponent.h"
#include "direction/cameras/CameraEffectComponent.h"
#include "direction/cameras/CameraRootComponent.h"
#include "direction/cameras/EventCameraComponent.h"
#include "direction/cameras/InGameMainCamera.h"
#include "direction/cameras/PostEffectCamera.h"
#include "direction/cameras/ShakeEffectComponent.h"
#include "engine/Camera.h"
#include "engine/Scene.h"

// Null if there is no main camera. Both the normal and the event camera of the default rig carry
// an InGameMainCamera, so either can be the main one here.
static InGameMainCamera* Main() {
    const auto* camera = Camera::Main();
    return camera ? &camera->GetObject().Require<InGameMainCamera>() : nullptr;
}
void CameraUtil::SetEffectBlurEnabled(bool enabled) {
    // The blur has no switch of its own here: it goes with the state of an open menu, which
    // EffectBlurEnabled reads back.
    if (auto* main = Main())
        enabled ? main->OnOpenMenu() : main->OnCloseMenu();
}
bool CameraUtil::EffectBlurEnabled() {
    const auto* main = Main();
    return main && main->IsOpenMenu();
}
void CameraUtil::RebootBlur() {
    if (auto* main = Main())
        main->RebootFxBlur();
}
void CameraUtil::RenderingEnabled(RendererDisableFlag flag, bool enable) {
    // The flag travels as its number, SceneLoad as 2 for example, so the order of the enum matters
    // to the receiver.
    if (auto* main = Main())
        main->RequestSwitchRenderingEnable(static_cast<int>(flag), enable);
}

void CameraUtil::SetPostEffect(std::uint32_t effectCode, PostEffectSceneType type, bool isSetSceneType) {
    if (const auto camera = PostEffectCamera::GetInstance())
        camera->SetPostEffect(effectCode, type, isSetSceneType);
}
void CameraUtil::SetPostEffectSceneType(PostEffectSceneType type) {
    if (const auto camera = PostEffectCamera::GetInstance())
        camera->SetPostEffectSceneType(type);
}
void CameraUtil::EndPostEffectSceneType(bool isBattleOver) {
    if (const auto camera = PostEffectCamera::GetInstance())
        camera->EndPostEffectSceneType(isBattleOver);
}

// ---- Finding them

Ref<SceneObject> CameraUtil::FindMainCameraObject() {
    const auto* main = Camera::Main();
    return main ? &main->GetObject() : nullptr;
}
Ref<Camera> CameraUtil::FindEventCamera() {
    const auto root = FindCameraRoot();
    // Both the rig and its event root may be missing; each is tested before the next step.
    return root && root->EventCameraRoot ? root->EventCameraRoot->EventCamera() : nullptr;
}
Ref<Camera> CameraUtil::FindCameraFromName(const std::string& name) {
    // The first match wins if several cameras share the name.
    for (auto* camera : Camera::AllDrawing())
        if (camera->GetObject().name == name)
            return camera;
    return nullptr;
}
Ref<CameraRootComponent> CameraUtil::FindCameraRoot() {
    // Searched by name on every call, so the object at the top of the rig has to be called exactly
    // this.
    const auto* root = currentScene ? currentScene->FindObject("CameraRoot") : nullptr;
    return root ? root->Find<CameraRootComponent>() : nullptr;
}

Ref<CameraComponent> CameraUtil::FindCameraComponent() {
    // Kept between calls to save the search through the scene. It is looked for again whenever the
    // reference is empty, so a failed search isn't remembered; while it is filled, the current
    // scene isn't asked.
    static Ref<CameraComponent> found;
    if (!found && currentScene)
        found = currentScene->Find<CameraComponent>(true);
    return found;
}

CameraControl* CameraUtil::GetCameraControl() {
    const auto camera = FindCameraComponent();
    // A plain pointer to what the component uses now. Ask again instead of keeping it, since the
    // component may be led by another control later.
    return camera ? camera->GetCameraControl() : nullptr;
}

Ref<CameraEffectComponent> CameraUtil::FindCameraEffectComponent() {
    const auto* main = Camera::Main();
    return main ? main->GetObject().Find<CameraEffectComponent>() : nullptr;
}

Ref<ShakeEffectComponent> CameraUtil::GetShakeEffectComponent() {
    const auto root = FindCameraRoot();
    // Demands the component of the rig's top object. To learn whether it is there, use
    // IsAttachedShakeEffectComponent, which only looks for it.
    return root ? &root->GetObject().Require<ShakeEffectComponent>() : nullptr;
}

bool CameraUtil::IsAttachedShakeEffectComponent() {
    const auto root = FindCameraRoot();
    return root && root->GetObject().Find<ShakeEffectComponent>();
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
    // Set on the present control alone, not remembered for one that takes its place.
    if (auto* control = GetCameraControl())
        control->EnableInteractive = enable;
}
void CameraUtil::SwitchEventCamera(bool isSwitch) {
    if (const auto root = FindCameraRoot())
        root->SwitchEventCamera(isSwitch);
}
void CameraUtil::Deactivate() {
    if (const auto root = FindCameraRoot())
        root->Deactivate();
}

void CameraUtil::SwitchCutsceneCamera(const std::vector<Ref<SceneObject>>& cameras, std::size_t activeCameraIndex) {
    // Empty entries are passed over but keep their index: with three cameras and index 1, the
    // first and third go off and the second on. An index past the end turns all of them off.
    for (std::size_t i = 0; i < cameras.size(); ++i)
        if (cameras[i])
            SceneObjectExtensions::SetActiveIncludingDescenedents(*cameras[i], i == activeCameraIndex);
    // Raised after the loop, when all are switched. Listeners must expect null, as there may be no
    // main camera left.
    OnSwitchCamera.Raise(Camera::Main());
}
