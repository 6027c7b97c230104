/*
 * Raises the interface's height by the ratio of the design's aspect to the screen's.
 */
#include "UtilScalableUIRoot.h"

#include "core/ScreenUtility.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"

COMPONENT(UtilScalableUIRoot);

void UtilScalableUIRoot::UpdateScale() {
    auto* root = GetObject().Find<InterfaceRoot>();
    if (!root || manualWidth < 1 || manualHeight < 1)
        return;
    // 1440 by 1080 on a screen of aspect 1.2 gives 1.11 and a height of about 1200.
    const float narrower = static_cast<float>(manualWidth) / static_cast<float>(manualHeight) /
                           Norwend::Zoz::ScreenUtility::ScreenAspect();
    root->height = narrower > 1 ? static_cast<int>(narrower * static_cast<float>(manualHeight)) : manualHeight.Get();
}
