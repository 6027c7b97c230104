/*
 * Pins the sides of a widget to a target: left and bottom to its 0 edge, right and top to its 1
 * edge, each with its own offset.
 */
#include "UIAnchorAdjuster.h"

#include "engine/Anchors.h"
#include "engine/ComponentType.h"
#include "engine/Widget.h"

COMPONENT(UIAnchorAdjuster);

// Without a bound rect, the widget on this object itself is moved.
Widget* UIAnchorAdjuster::Rect() const {
    return rect ? rect.Get() : GetObject().Find<Widget>();
}
void UIAnchorAdjuster::OnWake() {
    if (auto* widget = Rect())
        widget->GetAnchors().mode = Anchors::Mode::AtStart;
}
void UIAnchorAdjuster::Resize(SceneObject* target) {
    auto* widget = Rect();
    if (!widget)
        return;
    Anchors& anchors = widget->GetAnchors();
    if (adjustment & Horizontal) {
        // Offsets lose their fraction: 10.7 becomes 10, and -10.7 becomes -10.
        anchors.left.Set(target, 0, static_cast<int>(Left));
        anchors.right.Set(target, 1, static_cast<int>(Right));
    }
    if (adjustment & Vertical) {
        anchors.top.Set(target, 1, static_cast<int>(Top));
        anchors.bottom.Set(target, 0, static_cast<int>(Bottom));
    }
    widget->ResetAndUpdateAnchors();
}
void UIAnchorAdjuster::Resize() {
    if (targetTransform)
        Resize(targetTransform.Get());
}
void UIAnchorAdjuster::ResizeWithParentRect() {
    // The search begins at the parent, so the widget is not hung on itself.
    auto* parent = GetObject().GetParent();
    if (auto* above = parent ? parent->FindAbove<Widget>() : nullptr)
        Resize(&above->GetObject());
}
