#include "UIMapScrollView.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/Panel.h"
#include "engine/WidgetBounds.h"

COMPONENT(UIMapScrollView);

Vector2 UIMapScrollView::Middle() const {
    const Rect region = GetPanel().ClipRegion();
    return {region.x + region.width / 2, region.y + region.height / 2};
}
void UIMapScrollView::CenterOn(Vector2 place) {
    currentMomentum = {};
    MoveRelative(Middle() - place);
}

// How far the map has to move. What is longer than the middle half of the view may be drawn out of it as far as it is
// longer.
static float WayBack(float low, float high, float middle, float view) {
    const float longer = std::max(0.0f, high - low - view / 2);
    return std::max(0.0f, middle - view / 4 - longer - low) - std::max(0.0f, high - middle - view / 4 - longer);
}
void UIMapScrollView::ExpandRestrictWithinBounds(const SceneObject& map) {
    const Bounds bounds = WidgetBounds(GetObject(), map, false, false);
    if (IsEmpty(bounds))
        return;
    const Vector2 middle = Middle(), view = GetPanel().ViewSize();
    const Vector2 way{WayBack(bounds.Min().x, bounds.Max().x, middle.x, view.x),
                      WayBack(bounds.Min().y, bounds.Max().y, middle.y, view.y)};
    if (way == Vector2())
        return;
    MoveRelative(way);
    currentMomentum = {};
    scroll = 0;
}
