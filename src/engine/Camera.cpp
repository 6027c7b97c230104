#include "Camera.h"

#include <algorithm>

#include "ComponentType.h"
#include "Interface.h"
#include "Scene.h"

COMPONENT(Camera);
COMPONENT(Viewport);

// Half the height of what is seen at distance 1.
static float SlopeOf(const Camera& camera) {
    return std::tan(camera.fieldOfView * Maths::kDegreesToRadians / 2);
}

Camera* Camera::Main() {
    const auto cameras = currentScene ? currentScene->FindAll<Camera>() : std::vector<Camera*>();
    const auto highest = std::max_element(cameras.begin(), cameras.end(), [](const Camera* a, const Camera* b) {
        return std::pair(a->IsShown(), a->depth.Get()) < std::pair(b->IsShown(), b->depth.Get());
    });
    return highest != cameras.end() && (*highest)->IsShown() ? *highest : nullptr;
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
