/*
 * Scales an object by the ratio of a measured width to the one it was laid out for, at the first
 * frame and, unless OnStartOnly is set, after each change. The subclasses only supply the width.
 */
#include "UIChangeScale.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/Panel.h"
#include "engine/Widget.h"

COMPONENT(UIChangeScaleByPanel);
COMPONENT(UIChangeScaleByWidget);

void UIChangeScale::OnFirstFrame() {
    if (const float width = Width(); width > 0)
        Rescale(width);
}
void UIChangeScale::OnFrame() {
    if (const float width = Width(); !OnStartOnly && width > 0 && width != savedWidth_)
        Rescale(width);
}
void UIChangeScale::Rescale(float width) {
    // With a base of 800, a width of 600 gives 0.75, while 200 gives 0.25, which the default lower
    // limit raises to 0.5. Without a base the scale is 1.
    const float scale =
        BaseWidth > 0 ? std::min(std::max(width / BaseWidth, ScaleLimitMin.Get()), ScaleLimitMax.Get()) : 1;
    GetObject().SetLocalScale({scale, scale, GetObject().LocalScale().z});
    savedWidth_ = width;
    CallOnce(onChanged);
}
float UIChangeScaleByPanel::Width() const {
    return BasePanel ? BasePanel->ViewSize().x : 0;
}
float UIChangeScaleByWidget::Width() const {
    return BaseWidget ? static_cast<float>(BaseWidget->Width()) : 0;
}
void UIChangeScaleByWidget::Setup(Widget& widget, bool onStartOnly, const Callback<>& changed) {
    BaseWidget.Set(&widget.GetObject());
    OnStartOnly = onStartOnly;
    onChanged = changed;
}
