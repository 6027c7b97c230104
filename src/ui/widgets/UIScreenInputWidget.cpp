/*
 * Adds such a widget under a parent, drops its listeners and finds its middle.
 */
#include "UIScreenInputWidget.h"

#include <limits>

#include "engine/ComponentType.h"

COMPONENT(UIScreenInputWidget);

void UIScreenInputWidget::ClearAllCallback() {
    OnWidgetClick.Clear();
    OnWidgetDrag.Clear();
    OnWidgetDragEnd.Clear();
}

UIScreenInputWidget& UIScreenInputWidget::AddWidget(SceneObject& parent) {
    auto& widget = Build<UIScreenInputWidget>(parent, "ScreenInput");
    widget.depth = std::numeric_limits<int>::max();
    return widget;
}

Vector3 UIScreenInputWidget::worldBottom() const {
    const auto corners = WorldCorners();
    // Corners 0 and 2 lie across from each other, so halfway is the middle.
    return (corners[0] + corners[2]) / 2;
}
