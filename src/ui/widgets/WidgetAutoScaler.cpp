/*
 * Gives the object's widget the size of the interface root above it, cut to whole numbers, on the
 * first frame only.
 */
#include "WidgetAutoScaler.h"

#include "engine/ComponentType.h"
#include "engine/Interface.h"

COMPONENT(WidgetAutoScaler);

void WidgetAutoScaler::Resize() {
    const auto* root = InterfaceRoot::Above(GetObject());
    if (auto* widget = GetObject().Find<Widget>(); widget && root)
        widget->SetSize(static_cast<int>(root->Size().x), static_cast<int>(root->Size().y));
}
void WidgetAutoScaler::OnFirstFrame() {
    Resize();
    Destroy();
}
