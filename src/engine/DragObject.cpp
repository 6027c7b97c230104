#include "DragObject.h"

#include "ComponentType.h"
#include "Interface.h"
#include "Panel.h"

void DragObject::OnDrag(Vector2 delta) {
    if (!IsShown())
        return;
    auto& moved = target ? *target : GetObject();
    const auto* root = InterfaceRoot::Above(moved);
    const Vector2 step = delta * (root ? root->PixelSize() : 1);
    moved.SetPosition(moved.Position() + Vector3{step.x * scale->x, step.y * scale->y});
    if (restrictWithinPanel)
        if (const auto* panel = moved.FindAbove<Panel>())
            panel->KeepInside(moved);
}

COMPONENT(DragObject);
