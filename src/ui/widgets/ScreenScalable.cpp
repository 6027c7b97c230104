/*
 * Stretches objects, clip regions and widgets to the size of the interface root above them, plus
 * `m_addPixel`. The base compares the display's size with the last one it handled and calls
 * `UpdateScale` on a change; each derived class then applies `GetWidth` and `GetHeight` in its own
 * way. Where no panel or widget is bound, the one on the component's own object is used.
 */
#include "ScreenScalable.h"

#include "core/ScreenUtility.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Panel.h"
#include "engine/Widget.h"

COMPONENT(ScreenScalableObject);
COMPONENT(ScreenScalablePanel);
COMPONENT(ScreenScalableWidget);
COMPONENT(ScreenAutoAdjustWidget);

template <class T>
static T* OwnUnlessSet(const Bound<T>& given, const Component& component) {
    return given ? given.Get() : component.GetObject().template Find<T>();
}

void ScreenScalableBase::OnFrame() {
    // The size is noted only once a root is found, so a component without one tries again at the
    // next frame.
    if (screen_ != Display::Size() && InterfaceRoot::Above(GetObject())) {
        screen_ = Display::Size();
        UpdateScale();
    }
}
int ScreenScalableBase::GetWidth() const {
    const auto* root = InterfaceRoot::Above(GetObject());
    return m_addPixel + (root ? static_cast<int>(root->Size().x) : 0);
}
int ScreenScalableBase::GetHeight() const {
    const auto* root = InterfaceRoot::Above(GetObject());
    return m_addPixel + (root ? static_cast<int>(root->Size().y) : 0);
}

void ScreenScalableObject::UpdateScale() {
    const Vector3 scale = GetObject().LocalScale();
    GetObject().SetLocalScale(
        {scaleType == ScaleType::HeightOnly ? std::trunc(scale.x) : static_cast<float>(GetWidth()),
         scaleType == ScaleType::WidthOnly ? std::trunc(scale.y) : static_cast<float>(GetHeight()), scale.z});
}

void ScreenScalablePanel::UpdateScale() {
    if (auto* panel = OwnUnlessSet(targetPanel, *this))
        panel->SetClipRegion(
            panel->clipCenter,
            {scaleType == ScaleType::HeightOnly ? panel->clipSize->x : static_cast<float>(GetWidth()),
             scaleType == ScaleType::WidthOnly ? panel->clipSize->y : static_cast<float>(GetHeight())});
}

void ScreenScalableWidget::UpdateScale() {
    auto* widget = OwnUnlessSet(m_widget, *this);
    if (!widget)
        return;
    if (isInvert) {
        const int height = scaleType == ScaleType::HeightOnly ? widget->Width() : GetWidth();
        widget->SetSize(scaleType == ScaleType::WidthOnly ? height : GetHeight(), height);
    } else {
        widget->SetSize(scaleType == ScaleType::HeightOnly ? widget->Width() : GetWidth(),
                        scaleType == ScaleType::WidthOnly ? widget->Height() : GetHeight());
    }
}

void ScreenAutoAdjustWidget::UpdateScale() {
    auto* widget = OwnUnlessSet(m_widget, *this);
    if (!widget)
        return;
    // The side that would fall short decides. With 16:9 on a root of 2340 by 1080, the width
    // becomes 2350 and the height 2350 / 1.78, about 1321, which reaches over the top and bottom.
    const float shape = aspect->x / aspect->y;
    if (shape < Norwend::Zoz::ScreenUtility::ScreenAspect())
        widget->SetSize(GetWidth(), static_cast<int>(static_cast<float>(GetWidth()) / shape));
    else
        widget->SetSize(static_cast<int>(static_cast<float>(GetHeight()) * shape), GetHeight());
}
