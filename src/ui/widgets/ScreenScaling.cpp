/*
 * Fits parts of a layout to the screen or to each other. The whole-screen classes share a base
 * that measures the interface root and calls `UpdateScale` at the first frame, while
 * `UtilScalableUIRoot` changes the height of that root itself. The rest place an object at a side
 * of a sprite, anchor a widget to another object, or report a lost selection. Apart from
 * `SpriteAnchor`, which can follow its sprite on each frame, they act on single events or calls.
 */
#include "ScreenScaling.h"

#include "engine/Anchors.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Panel.h"
#include "engine/Sprite.h"

COMPONENT(ScreenScalableObject);
COMPONENT(ScreenScalablePanel);
COMPONENT(ScreenScalableWidget);
COMPONENT(ScreenAutoAdjustWidget);
COMPONENT(UtilScalableUIRoot);
COMPONENT(WidgetAutoScaler);
COMPONENT(SpriteAnchor);
COMPONENT(UIAnchorAdjuster);
COMPONENT(InputHelper);

template <class T>
static T* OwnUnlessSet(const Bound<T>& given, const Component& component) {
    return given ? given.Get() : component.GetObject().template Find<T>();
}

// Width over height in display pixels, so a portrait screen gives less than 1.
static float ScreenAspect() {
    return Display::Size().x / Display::Size().y;
}

// ---- The whole screen

void ScreenScalableBase::OnFirstFrame() {
    // Without a root, `GetWidth` and `GetHeight` would give `m_addPixel` alone, and the target
    // would shrink to a few pixels.
    if (InterfaceRoot::Above(GetObject()))
        UpdateScale();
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
    // The size goes straight into the scale, which suits content one unit wide and high. An axis
    // that `scaleType` leaves out keeps only the whole part of its scale, and z stays as it is.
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
    // For a turned widget the sides change places: with both sides scaled on a root of 1920 by
    // 1080, it becomes 1090 wide and 1930 high.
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
    const float shape = aspect->x / aspect->y;
    // On a screen wider than `aspect` the width is filled and the height follows from it;
    // otherwise the height is filled and the width follows.
    if (shape < ScreenAspect())
        widget->SetSize(GetWidth(), static_cast<int>(static_cast<float>(GetWidth()) / shape));
    else
        widget->SetSize(static_cast<int>(static_cast<float>(GetHeight()) * shape), GetHeight());
}

void UtilScalableUIRoot::UpdateScale() {
    auto* root = GetObject().Find<InterfaceRoot>();
    // Sizes below 1 would make the ratio meaningless or divide by zero, so the root then keeps its
    // height.
    if (!root || manualWidth < 1 || manualHeight < 1)
        return;
    // How many times narrower the screen is than the layout. For 1440 by 1080 on a 5:4 screen it
    // is 1.333 / 1.25 = 1.067, so the height grows to about 1152, and 1152 * 1.25 gives back the
    // width of 1440. Wider screens keep `manualHeight`.
    const float narrower = static_cast<float>(manualWidth) / static_cast<float>(manualHeight) / ScreenAspect();
    root->height = narrower > 1 ? static_cast<int>(narrower * static_cast<float>(manualHeight)) : manualHeight.Get();
}

void WidgetAutoScaler::Resize() {
    const auto* root = InterfaceRoot::Above(GetObject());
    if (auto* widget = GetObject().Find<Widget>(); widget && root)
        widget->SetSize(static_cast<int>(root->Size().x), static_cast<int>(root->Size().y));
}
void WidgetAutoScaler::OnFirstFrame() {
    // Resizing comes before `Destroy`, as it still needs the object.
    Resize();
    Destroy();
}

// ---- At the side of others

void SpriteAnchor::UpdatePosition() {
    if (!m_target || !GetObject().IsActiveInHierarchy())
        return;
    // In halves of the sprite's size, from its centre.
    static constexpr Vector2 sides[] = {{-1, -1}, {-1, 0}, {-1, 1}, {1, 1}, {1, 0}, {1, -1}, {0, 1}, {0, 0}, {0, -1}};
    // The table is indexed by the value of `Side`, so both must keep the same order.
    const Vector2 side = sides[static_cast<int>(m_side.Get())], pivot = FractionOf(m_target->pivot);
    const float width = static_cast<float>(m_target->Width()), height = static_cast<float>(m_target->Height());
    const Vector3 sprite = m_target->GetObject().LocalPosition();
    // The pivot counts from the left and from the top, which is why its two parts have opposite
    // signs. With a width of 200 and the pivot at the left edge, the right side lies 200 * (0.5 +
    // 0.5 - 0) = 200 from the sprite's position. Both positions are local, so the two objects need
    // parents that share a frame.
    GetObject().SetLocalPosition({sprite.x + width * (side.x / 2 + 0.5f - pivot.x),
                                  sprite.y + height * (side.y / 2 + pivot.y - 0.5f), GetObject().LocalPosition().z});
}
void SpriteAnchor::OnFrame() {
    if (updatedEveryTime)
        UpdatePosition();
}

Widget* UIAnchorAdjuster::Rect() const {
    return OwnUnlessSet(rect, *this);
}
void UIAnchorAdjuster::OnWake() {
    if (auto* widget = Rect())
        widget->GetAnchors().mode = Anchors::Mode::AtStart;
}
void UIAnchorAdjuster::Resize(SceneObject* target) {
    auto* widget = Rect();
    if (!widget)
        return;
    Anchors& anchors = widget->GetAnchors();
    // The directions are bits, so `Both` enters both branches. The sides of a direction that isn't
    // chosen keep their anchors.
    if (adjustment & Horizontal) {
        // 0 is the left or bottom edge of the target and 1 the right or top one; the offsets lose
        // their fractions.
        anchors.left.Set(target, 0, static_cast<int>(Left));
        anchors.right.Set(target, 1, static_cast<int>(Right));
    }
    if (adjustment & Vertical) {
        anchors.top.Set(target, 1, static_cast<int>(Top));
        anchors.bottom.Set(target, 0, static_cast<int>(Bottom));
    }
    widget->ResetAndUpdateAnchors();
}
void UIAnchorAdjuster::Resize() {
    if (targetTransform)
        Resize(targetTransform.Get());
}
void UIAnchorAdjuster::ResizeWithParentRect() {
    auto* parent = GetObject().GetParent();
    // Starting at the parent keeps the widget from being anchored to itself.
    if (auto* above = parent ? parent->FindAbove<Widget>() : nullptr)
        Resize(&above->GetObject());
}

void InputHelper::OnSelect(bool isSelected) {
    if (!isSelected)
        onDeselected();
}
