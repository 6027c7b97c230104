#include "BringIntoView.h"

#include "engine/Panel.h"
#include "engine/ScrollView.h"
#include "engine/WidgetBounds.h"

void BringIntoView(const SceneObject& entry) {
    auto* view = entry.FindAbove<ScrollView>();
    if (!view)
        return;
    const Rect region = view->GetPanel().ClipRegion();
    const Bounds bounds = WidgetBounds(view->GetObject(), entry);
    const auto way = [](float low, float high, float from, float to) {
        return low < from ? from - low : high > to ? to - high : 0;
    };
    view->MoveRelative({way(bounds.Min().x, bounds.Max().x, region.x, region.x + region.width),
                        way(bounds.Min().y, bounds.Max().y, region.y, region.y + region.height)});
    view->UpdateScrollBars();
}
