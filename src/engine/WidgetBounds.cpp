#include "WidgetBounds.h"

#include "Panel.h"

static constexpr Vector3 kEmpty{-1, -1, -1};

bool IsEmpty(const Bounds& bounds) {
    return bounds.extents.x < 0;
}

static void Include(Bounds& bounds, const SceneObject& seenFrom, const RectWidget& widget) {
    for (const Vector3 corner : widget.WorldCorners()) {
        const Vector3 point = seenFrom.ToLocal(corner);
        if (IsEmpty(bounds))
            bounds = {point, {}};
        else
            bounds.Include(point);
    }
}

static void IncludeTree(Bounds& bounds, const SceneObject& seenFrom, const SceneObject& object, bool inactiveToo,
                        bool childrenToo) {
    if (!object.IsActive() && !inactiveToo)
        return;
    if (auto* panel = object.Find<Panel>(); panel && panel->clips && &object != &seenFrom) {
        Include(bounds, seenFrom, *panel);
        return;
    }
    if (auto* widget = object.Find<Widget>(); widget && (inactiveToo || widget->IsEnabled()))
        Include(bounds, seenFrom, *widget);
    if (childrenToo)
        for (auto* child : object.Children())
            IncludeTree(bounds, seenFrom, *child, inactiveToo, true);
}

Bounds WidgetBounds(const SceneObject& seenFrom, const SceneObject& object, bool inactiveToo, bool childrenToo) {
    Bounds bounds{{}, kEmpty};
    IncludeTree(bounds, seenFrom, object, inactiveToo, childrenToo);
    return bounds;
}
