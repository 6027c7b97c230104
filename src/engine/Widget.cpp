#include "Widget.h"

#include "Anchors.h"
#include "Box.h"
#include "ComponentType.h"
#include "Panel.h"

// ---- RectWidget

std::array<Vector3, 4> RectWidget::LocalCorners() const {
    const Rect rect = LocalRect();
    const float right = rect.x + rect.width, top = rect.y + rect.height;
    return {Vector3{rect.x, rect.y}, {rect.x, top}, {right, top}, {right, rect.y}};
}

std::array<Vector3, 4> RectWidget::WorldCorners() const {
    auto corners = LocalCorners();
    for (Vector3& corner : corners)
        corner = GetObject().ToWorld(corner);
    return corners;
}

Anchors& RectWidget::GetAnchors() {
    return GetObject().Require<Anchors>();
}

void RectWidget::ResetAndUpdateAnchors() {
    Box::Refresh(GetObject());
    if (auto* anchors = GetObject().Find<Anchors>())
        anchors->UpdateNow();
}

void RectWidget::SetAnchor(SceneObject* target, int left, int bottom, int right, int top) {
    Anchors& anchors = GetAnchors();
    anchors.left.Set(target, 0, left);
    anchors.bottom.Set(target, 0, bottom);
    anchors.right.Set(target, 1, right);
    anchors.top.Set(target, 1, top);
    anchors.UpdateNow();
}

// ---- Widget

void Widget::SetSize(int width, int height) {
    if (width == width_ && height == height_)
        return;
    width_ = width;
    height_ = height;
    Box::ContentChanged(GetObject());
    if (IsShown())
        onChangeSize();
}

void Widget::OnFirstFrame() {
    onChangeSize();
}

void Widget::SetAlpha(float alpha) {
    Color changed = color;
    changed.a = alpha;
    color = changed;
}

Rect Widget::LocalRect() const {
    const auto width = static_cast<float>(Width()), height = static_cast<float>(Height());
    const Vector2 fraction = FractionOf(pivot);
    return {-width * fraction.x, height * (fraction.y - 1), width, height};
}

void Widget::SetLocalRect(const Rect& rect) {
    SetSize(Maths::RoundToInt(rect.width), Maths::RoundToInt(rect.height));
    const Vector2 fraction = FractionOf(pivot);
    const Vector3 moved{rect.x + rect.width * fraction.x, rect.y + rect.height * (1 - fraction.y)};
    auto& object = GetObject();
    object.SetLocalPosition(object.LocalPosition() + object.LocalRotation() * Scale(object.LocalScale(), moved));
}

Panel* Widget::GetPanel() const {
    return GetObject().FindAbove<Panel>();
}

float Widget::FinalAlpha() const {
    float alpha = Alpha();
    for (auto* object = &GetObject(); object; object = object->GetParent()) {
        if (auto* panel = object->Find<Panel>())
            return alpha * panel->FinalAlpha();
        auto* widget = object->Find<Widget>();
        if (widget && widget != this)
            alpha *= widget->Alpha();
    }
    return alpha;
}

bool Widget::IsVisible() const {
    return IsShown() && FinalAlpha() > 0.001f;
}

// ---- HitBox

Rect HitBox::LocalRect() const {
    if (followsWidget)
        if (auto* widget = GetObject().Find<RectWidget>())
            return widget->LocalRect();
    return {center->x - size->x / 2, center->y - size->y / 2, size->x, size->y};
}

COMPONENT(RectWidget);
COMPONENT(Widget);
COMPONENT(HitBox);
