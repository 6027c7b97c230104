/*
 * Builds two camera branches under one top object and lets one of them be active at a time, or
 * neither. The default build creates the objects, adds their components and binds the two roots;
 * the switching methods work on these bindings alone. On waking, the normal branch is chosen.
 */
#include "CameraRootComponent.h"

#include "core/LayerUtility.h"
#include "core/SceneObjectExtensions.h"
#include "core/constants/TagName.h"
#include "direction/cameras/CameraComponent.h"
#include "direction/cameras/CameraEffectComponent.h"
#include "direction/cameras/DrawingControllers.h"
#include "direction/cameras/EventCameraComponent.h"
#include "direction/cameras/InGameMainCamera.h"
#include "direction/cameras/PostEffectCamera.h"
#include "engine/ComponentType.h"

using namespace Norwend::Zoz;

COMPONENT(CameraRootComponent);

void CameraRootComponent::OnDefaultBuild() {
    auto& normal = GetObject().AddChild("NormalCameraRoot");
    auto& main = normal.AddChild("CameraJoint").AddChild("Main Camera");  // shaken without moving the root
    main.tag = TagName::MainCamera;
    main.Add<Camera>().layers = LayerUtility::DefaultCameraLayerMask;
    main.Add<CameraEffectComponent>();
    main.Add<InGameMainCamera>();
    auto& outlines = main.Add<CharacterEdgeController>();
    // CharacterEdgeController hands its distances to the shaders in OnShown. It is off while the
    // far one changes and on again afterwards, so that 40 is published and not the default 10.
    outlines.SetEnabled(false);
    outlines.CharactorEdgeFar = 40;
    outlines.SetEnabled(true);
    main.Add<HatchingController>();
    normal.Add<SphereCollider>().SetEnabled(false);  // until somebody minds the walls
    auto& component = normal.Add<CameraComponent>();
    // The component sits on the root, but the camera it leads is two levels below, so it is told
    // which object that is; the collider is on the root itself.
    component.mainCamera.Set(&main);
    component.cameraCollider.Set(&normal);
    NormalCameraRoot.Set(&normal);

    auto& event = GetObject().AddChild("EventCameraRoot");
    auto& eye = event.AddChild("Event Camera");
    eye.tag = TagName::EventCamera;
    eye.Add<Camera>().layers = LayerUtility::DefaultCameraLayerMask;
    eye.Add<InGameMainCamera>();
    event.Add<EventCameraComponent>();
    EventCameraRoot.Set(&event);

    // Given the top object and not one of the two roots, which are switched off in turn.
    Build<PostEffectCamera>(GetObject(), "Post Effect Camera");
}

static void SetActive(ObjectOrNull object, bool isActive, bool childrenToo = false) {
    // Either root may be absent, and is then passed over.
    if (!object)
        return;
    object->SetActive(isActive);
    if (childrenToo)
        SceneObjectExtensions::SetActiveForChildren(object, isActive);
}

void CameraRootComponent::Activate() {
    SetActive(NormalCameraRoot, true);
    SetActive(EventCameraRoot, false);
}
void CameraRootComponent::Deactivate() {
    SetActive(NormalCameraRoot, false);
    SetActive(EventCameraRoot, false);
}
void CameraRootComponent::SwitchEventCamera(bool isSwitch) {
    // Switches the children as well, whereas Activate and Deactivate set the roots alone.
    SetActive(NormalCameraRoot, !isSwitch, true);
    SetActive(EventCameraRoot, isSwitch, true);
    // Only on the way to the event camera, and once its root is active.
    if (isSwitch && EventCameraRoot)
        EventCameraRoot->SyncMainCamera();
}
