#include "Panel.h"

#include "ComponentType.h"
#include "Interface.h"
#include "WidgetBounds.h"

void Panel::SetClipRegion(Vector2 center, Vector2 size) {
    clipCenter = center;
    clipSize = size;
}

Rect Panel::ClipRegion() const {
    if (clips) {
        const Vector2 center = clipCenter + clipOffset;
        return {center.x - clipSize->x / 2, center.y - clipSize->y / 2, clipSize->x, clipSize->y};
    }
    const auto* root = InterfaceRoot::Above(GetObject());
    const Vector2 screen = root ? root->Size() : Display::Size();
    return {-screen.x / 2, -screen.y / 2, screen.x, screen.y};
}

Vector2 Panel::ViewSize() const {
    const Rect region = ClipRegion();
    return {region.width, region.height};
}

void Panel::SetLocalRect(const Rect& rect) {
    const Vector2 size{rect.width, rect.height};
    SetClipRegion(Vector2{rect.x, rect.y} + size / 2 - clipOffset, size);
}

float Panel::FinalAlpha() const {
    float result = alpha;
    for (auto* object = GetObject().GetParent(); object; object = object->GetParent())
        if (auto* panel = object->Find<Panel>())
            result *= panel->alpha;
        else if (auto* widget = object->Find<Widget>())
            result *= widget->Alpha();
    return result;
}

bool Panel::Covers(Vector3 worldPosition) const {
    for (auto* object = &GetObject(); object; object = object->GetParent())
        if (auto* panel = object->Find<Panel>();
            panel && panel->clips && !panel->ClipRegion().Contains(Vector2(object->ToLocal(worldPosition))))
            return false;
    return true;
}

// How far a stretch has to move to lie between two ends; in the middle when it is too long.
static float WayInside(float low, float high, float from, float to) {
    if (high - low > to - from)
        return (from + to - low - high) / 2;
    return low < from ? from - low : high > to ? to - high : 0;
}

void Panel::KeepInside(SceneObject& target) const {
    const Bounds bounds = WidgetBounds(GetObject(), target);
    if (IsEmpty(bounds))
        return;
    const Rect region = ClipRegion();
    const Vector3 low = bounds.Min(), high = bounds.Max();
    const Vector3 move{WayInside(low.x, high.x, region.x, region.x + region.width),
                       WayInside(low.y, high.y, region.y, region.y + region.height)};
    target.SetPosition(GetObject().ToWorld(GetObject().ToLocal(target.Position()) + move));
}

COMPONENT(Panel);
