#include "Viewport.h"

#include "Camera.h"
#include "ComponentType.h"
#include "Painter.h"
#include "WorldShapes.h"

COMPONENT(Viewport);

Camera* Viewport::GetCamera() const {
    return sourceCamera ? sourceCamera.Get() : GetObject().Find<Camera>();
}

void Viewport::Paint(Painter& painter) const {
    const auto* camera = GetCamera();
    const Rect place = LocalRect();
    if (!camera || !camera->IsShown() || place.width <= 0 || place.height <= 0)
        return;
    for (const WorldShape& shape : SeenShapes(GetScene(), *camera, {place.width, place.height}, fullSize)) {
        std::vector<Vector2> outline;
        for (const Vector2 point : shape.outline)
            outline.push_back({point.x / place.width, point.y / place.height});
        painter.DrawSprite("", "", place, outline, shape.color);  // a plain plate
    }
}
