#include "Viewport.h"

#include "Camera.h"
#include "ComponentType.h"
#include "Painter.h"

COMPONENT(Viewport);

Camera* Viewport::GetCamera() const {
    return sourceCamera ? sourceCamera.Get() : GetObject().Find<Camera>();
}

void Viewport::Paint(Painter& painter) const {
    const auto* camera = GetCamera();
    if (!camera || !camera->IsShown())
        return;
    const Rect all = LocalRect(), part = camera->part;
    const Rect place{all.x + part.x * all.width, all.y + part.y * all.height, part.width * all.width,
                     part.height * all.height};
    if (place.width <= 0 || place.height <= 0)
        return;
    painter.DrawWorld(*camera, place, fullSize);
}
