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
    const Rect place = LocalRect();
    if (!camera || !camera->IsShown() || place.width <= 0 || place.height <= 0)
        return;
    painter.DrawWorld(*camera, place, fullSize);
}
