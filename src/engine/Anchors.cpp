/*
 * Fits a widget's rectangle to the sides of other objects, either every late frame, when shown or
 * once at the first frame. UpdateNow brings each target into the widget's local space, works out
 * four sides from the old rectangle and writes the result back.
 */
#include "Anchors.h"

#include "ComponentType.h"

void Anchors::Side::Set(SceneObject* object, float relativePlace, int distance) {
    target.Set(object);
    relative = relativePlace;
    absolute = distance;
}

// The sides of the target as seen from the anchored object.
static void TargetSides(const SceneObject& from, SceneObject& target, Vector3& low, Vector3& high) {
    auto* rect = target.Find<RectWidget>();
    if (!rect) {
        // A target without a rectangle is a single point, so relative has no effect and only
        // absolute shifts the side.
        low = high = from.ToLocal(target.Position());
        return;
    }
    const auto corners = rect->WorldCorners();
    low = from.ToLocal(corners[0]);
    high = from.ToLocal(corners[2]);
}

void Anchors::UpdateNow() {
    auto* widget = GetObject().Find<RectWidget>();
    if (!widget || !(left.target || right.target || bottom.target || top.target))
        return;
    const Rect old = widget->LocalRect();
    const auto place = [&](const Side& side, float Vector3::*axis, float otherwise) {
        if (!side.target)
            return otherwise;
        Vector3 low, high;
        TargetSides(GetObject(), *side.target, low, high);
        // For a target from 100 to 300, relative 0.5 and absolute 10 give 210.
        return low.*axis + (high.*axis - low.*axis) * side.relative + static_cast<float>(side.absolute);
    };
    float x0 = place(left, &Vector3::x, old.x), x1 = place(right, &Vector3::x, old.x + old.width);
    float y0 = place(bottom, &Vector3::y, old.y), y1 = place(top, &Vector3::y, old.y + old.height);
    // With one side alone the widget moves and keeps its size.
    if (left.target && !right.target)
        x1 = x0 + old.width;
    else if (right.target && !left.target)
        x0 = x1 - old.width;
    if (bottom.target && !top.target)
        y1 = y0 + old.height;
    else if (top.target && !bottom.target)
        y0 = y1 - old.height;
    // Sides that have crossed give a size of 0, never a negative one.
    const Rect now{x0, y0, std::max(0.0f, x1 - x0), std::max(0.0f, y1 - y0)};
    // Written only on a change, so a widget at rest isn't set anew each frame.
    if (now != old)
        widget->SetLocalRect(now);
}

void Anchors::OnShown() {
    if (mode != Mode::AtStart)
        UpdateNow();
}

void Anchors::OnFirstFrame() {
    if (mode == Mode::AtStart)
        UpdateNow();
}

void Anchors::OnLateFrame() {
    if (mode == Mode::EveryFrame)
        UpdateNow();
}

COMPONENT(Anchors);
