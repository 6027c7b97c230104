/*
 * Writes a colour, or only its alpha, into one widget or a list of them, when shown and in each
 * late frame while m_enable is set. The child class replaces only the choice of widgets;
 * UpdateWidget does the writing for both and passes over disabled ones.
 */
#include "WidgetColorModification.h"

#include "engine/ComponentType.h"

COMPONENT(WidgetColorModification);
COMPONENT(ChildWidgetColorModification);

void WidgetColorModification::OnFirstFrame() {
    if (!m_widget)
        m_widget.Set(&GetObject());
    if (m_widget)
        color = m_widget->color;
}
void WidgetColorModification::OnLateFrame() {
    if (m_enable)
        UpdateColor();
}
void WidgetColorModification::UpdateColor() {
    if (m_widget)
        UpdateWidget(*m_widget);
}
void WidgetColorModification::UpdateWidget(Widget& widget) const {
    if (!widget.IsEnabled())
        return;
    if (m_updateType == UpdateType::Color)
        widget.color = color;
    else
        widget.SetAlpha(color->a);
}

// The base's first frame is not called here, so color keeps its setting instead of being read from
// a widget.
void ChildWidgetColorModification::OnFirstFrame() {
    for (Widget& widget : m_list)
        widgets_.emplace_back(widget);
    if (widgets_.empty())
        FindChildWidget();
}
void ChildWidgetColorModification::OnLateFrame() {
    if (m_findUI)
        FindChildWidget();
    WidgetColorModification::OnLateFrame();
}
bool ChildWidgetColorModification::FindChildWidget() {
    m_findUI = false;
    widgets_.clear();
    for (auto* widget : GetObject().FindAllBelow<Widget>())
        widgets_.emplace_back(widget);
    // With nothing to colour, m_enable goes off, and a later search that finds widgets doesn't
    // turn it on again.
    if (widgets_.empty())
        m_enable = false;
    return !widgets_.empty();
}
void ChildWidgetColorModification::UpdateColor() {
    for (const auto& widget : widgets_)
        if (widget)
            UpdateWidget(*widget);
}
