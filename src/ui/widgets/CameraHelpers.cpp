#include "CameraHelpers.h"

#include "engine/Camera.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Scene.h"
#include "engine/Viewport.h"

COMPONENT(CameraAnchor);
COMPONENT(AnchorHelper);
COMPONENT(ViewPortHelper);

void CameraAnchor::OnLateFrame() {
    if (!uiCamera)
        return;
    const Vector2 part = FractionOf(side), screen = Display::Size();
    const float distance = uiCamera->WorldToScreenPoint(GetObject().Position()).z;
    if (distance > 0)
        GetObject().SetPosition(uiCamera->ScreenToWorldPoint(
            {part.x * screen.x + pixelOffset->x, (1 - part.y) * screen.y + pixelOffset->y, distance}));
}

Camera* ZodoCameraHelper::FindCamera(const std::string& name) {
    for (auto* camera : currentScene->FindAll<Camera>())
        if (camera->IsShown() && camera->GetObject().name == name)
            return camera;
    return nullptr;
}
Camera* ZodoCameraHelper::FindMainCamera() {
    return Camera::Main();
}

// A part that has a camera already keeps it where there is none of the name, and remembers what it is called.
void ZodoCameraHelper::Link() {
    auto* target = Target();
    if (!target)
        return;
    if (auto* camera = m_cameraName->empty() ? nullptr : GetCamera())
        target->Set(&camera->GetObject());
    else if (*target)
        m_cameraName = (*target)->GetObject().name;
}
void ZodoCameraHelper::OnFirstFrame() {
    if (const auto* target = Target(); target && !*target)
        Link();
}

Bound<Camera>* AnchorHelper::Target() const {
    auto* anchor = GetObject().Find<CameraAnchor>();
    return anchor ? &anchor->uiCamera : nullptr;
}
Bound<Camera>* ViewPortHelper::Target() const {
    auto* viewport = GetObject().Find<Viewport>();
    return viewport ? &viewport->sourceCamera : nullptr;
}
