#include "Camera.h"

#include <algorithm>

#include "ComponentType.h"
#include "Interface.h"
#include "Scene.h"

COMPONENT(Camera);

// Half the height of what is seen at distance 1.
static float SlopeOf(const Camera& camera) {
    return std::tan(camera.fieldOfView * Maths::kDegreesToRadians / 2);
}

static std::vector<Camera*> shownCameras;

void Camera::OnShown() {
    shownCameras.push_back(this);
}

void Camera::OnHidden() {
    std::erase(shownCameras, this);
}

Camera* Camera::Main() {
    Camera* main = nullptr;
    for (Camera* camera : shownCameras)
        if (&camera->GetScene() == currentScene && camera->depth >= 0 && (!main || camera->depth > main->depth))
            main = camera;
    return main;
}

Vector3 Camera::WorldToScreenPoint(Vector3 point) const {
    const Vector3 seen = GetObject().ToLocal(point);
    const Vector2 screen = Display::Size();
    const float half = screen.y / 2 / SlopeOf(*this) / (seen.z == 0 ? nearPlane : std::abs(seen.z));
    return {screen.x / 2 + seen.x * half, screen.y / 2 + seen.y * half, seen.z};
}

Vector3 Camera::ScreenToWorldPoint(Vector3 pixels) const {
    const Vector2 screen = Display::Size();
    const float slope = SlopeOf(*this) * pixels.z / (screen.y / 2);
    return GetObject().ToWorld({(pixels.x - screen.x / 2) * slope, (pixels.y - screen.y / 2) * slope, pixels.z});
}

Ray Camera::ScreenPointToRay(Vector2 pixels) const {
    const Vector3 start = ScreenToWorldPoint({pixels.x, pixels.y, nearPlane});
    return {start, (start - GetObject().Position()).Normalized()};
}

Vector3 Camera::WorldToViewportPoint(Vector3 point) const {
    const Vector3 pixels = WorldToScreenPoint(point);
    return {pixels.x / Display::Size().x, pixels.y / Display::Size().y, pixels.z};
}

Vector3 Camera::ViewportToWorldPoint(Vector3 part) const {
    return ScreenToWorldPoint({part.x * Display::Size().x, part.y * Display::Size().y, part.z});
}
