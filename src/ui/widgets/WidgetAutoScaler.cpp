#include "WidgetAutoScaler.h"

#include "ScreenScalable.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"

COMPONENT(WidgetAutoScaler);

void WidgetAutoScaler::Resize() {
    const auto* root = InterfaceRoot::Above(GetObject());
    if (auto* widget = GetObject().Find<Widget>(); widget && root)
        widget->SetSize(static_cast<int>(static_cast<float>(root->height) * ScreenAspect()), root->height);
}
void WidgetAutoScaler::OnFirstFrame() {
    Resize();
    Destroy();
}
