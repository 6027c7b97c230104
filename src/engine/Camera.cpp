#include "Camera.h"

#include <algorithm>

#include "ComponentType.h"
#include "Interface.h"
#include "Rendering.h"
#include "Scene.h"

COMPONENT(Camera);

// The height of what is seen at a distance.
static float HeightAt(const Camera& camera, float distance) {
    const float size = camera.orthographicSize;
    return 2 * (size > 0 ? size : std::tan(camera.fieldOfView * Maths::kDegreesToRadians / 2) * distance);
}

static std::vector<Camera*> shownCameras;

void Camera::OnShown() {
    shownCameras.push_back(this);
}

void Camera::OnHidden() {
    std::erase(shownCameras, this);
}

std::vector<Camera*> Camera::AllDrawing() {
    std::vector<Camera*> cameras;
    std::copy_if(shownCameras.begin(), shownCameras.end(), std::back_inserter(cameras), [](const Camera* camera) {
        const bool draws = camera->layers || !camera->onAfterDrawing.IsEmpty() || !camera->onFinishing.IsEmpty();
        return &camera->GetScene() == currentScene && draws && (camera->target || camera->depth >= 0);
    });
    std::stable_sort(cameras.begin(), cameras.end(),
                     [](const Camera* a, const Camera* b) { return a->depth < b->depth; });
    return cameras;
}

Camera* Camera::Main() {
    Camera* main = nullptr;
    for (Camera* camera : shownCameras)
        if (&camera->GetScene() == currentScene && !camera->target && camera->depth >= 0 && !camera->keepsPicture &&
            (!main || camera->depth > main->depth))
            main = camera;
    return main;
}

Rect Camera::Pixels() const {
    const Vector2 size =
        target ? Vector2{static_cast<float>(target->Width()), static_cast<float>(target->Height())} : Display::Size();
    return {part->x * size.x, part->y * size.y, part->width * size.x, part->height * size.y};
}

Vector3 Camera::WorldToScreenPoint(Vector3 point) const {
    const Vector3 part = WorldToViewportPoint(point);
    const Rect pixels = Pixels();
    return {pixels.x + part.x * pixels.width, pixels.y + part.y * pixels.height, part.z};
}

Vector3 Camera::ScreenToWorldPoint(Vector3 pixels) const {
    const Rect all = Pixels();
    return ViewportToWorldPoint({(pixels.x - all.x) / all.width, (pixels.y - all.y) / all.height, pixels.z});
}

Ray Camera::ScreenPointToRay(Vector2 pixels) const {
    const Vector3 start = ScreenToWorldPoint({pixels.x, pixels.y, nearPlane});
    const Vector3 ahead = GetObject().Rotation() * Vector3::Forward();
    return {start, orthographicSize > 0 ? ahead : (start - GetObject().Position()).Normalized()};
}

Vector3 Camera::WorldToViewportPoint(Vector3 point) const {
    const Vector3 seen = GetObject().ToLocal(point);
    const Rect pixels = Pixels();
    const float height = HeightAt(*this, seen.z == 0 ? nearPlane : std::abs(seen.z));
    const float width = height * pixels.width / pixels.height;
    return {0.5f - lensShift->x + seen.x / width, 0.5f - lensShift->y + seen.y / height, seen.z};
}

Vector3 Camera::ViewportToWorldPoint(Vector3 part) const {
    const Rect pixels = Pixels();
    const float height = HeightAt(*this, part.z), width = height * pixels.width / pixels.height;
    return GetObject().ToWorld(
        {(part.x - 0.5f + lensShift->x) * width, (part.y - 0.5f + lensShift->y) * height, part.z});
}
