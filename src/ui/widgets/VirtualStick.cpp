/*
 * Turns a finger's drag into a stick offset no longer than DragRadius. Presses store the touch and
 * its start; GetCenter gives the offset, either from the press or, with Absolute, from the resting
 * place; GetPos scales it to a length of at most 1. The interface variant follows the finger only
 * between press and release and moves m_StickTarget.
 */
#include "VirtualStick.h"

#include "engine/ComponentType.h"
#include "engine/Interface.h"

COMPONENT(VirtualStick);
COMPONENT(UIVirtualStick);

void VirtualStick::OnFirstFrame() {
    TouchPanel::OnFirstFrame();
    m_BaseCenterPos = Vector2(GetObject().LocalPosition());
}

void VirtualStick::OnHidden() {
    TouchPanel::OnHidden();
    m_Center = {};
}

bool VirtualStick::Hits(Vector2 position) {
    const float distance = (Vector2(GetObject().LocalPosition()) - position).Length();
    isInDeadRadius = DeadRadius >= distance;
    return HitRadius >= distance;
}

Vector2 VirtualStick::Limited(Vector2 offset) const {
    const float length = offset.Length();
    // With DragRadius 25, an offset of (30, 40) has length 50 and becomes (15, 20).
    return length > DragRadius ? offset * (DragRadius / length) : offset;
}

void VirtualStick::ButtonPress(Vector2 position) {
    m_TouchPos = position;
    m_bPressJust = !m_bPress;
    // The first touch only sets the start; the offset begins with the next call.
    if (m_bPress) {
        m_Center = Limited(position - m_TouchStartPos);
    } else {
        OnButtonDown();
        m_TouchStartPos = position;
    }
    m_bReleaseJust = false;
    m_bPress = true;
    OnButtonPress();
}

void VirtualStick::ButtonRelease() {
    TouchPanel::ButtonRelease();
    isInDeadRadius = false;
    m_Center = {};
}

Vector2 VirtualStick::GetCenter() const {
    if (!Absolute)
        return m_Center;
    return m_bPress ? Limited(m_TouchPos - m_BaseCenterPos) : Vector2();
}

Vector2 VirtualStick::GetPos() const {
    // Inside the dead radius, or without a drag radius to divide by, the stick rests.
    return isInDeadRadius || DragRadius <= 0 ? Vector2() : GetCenter() / DragRadius;
}

void UIVirtualStick::OnFirstFrame() {
    UpdateScale();
    VirtualStick::OnFirstFrame();
}

void UIVirtualStick::UpdateScale() {
    const auto* root = InterfaceRoot::Above(GetObject());
    m_screenScale = Absolute && root ? root->PixelSize() : 1;
}

void UIVirtualStick::OnPress(bool isPressed) {
    requestUpdate = isPressed;
    if (!isPressed)
        ButtonRelease();
}

void UIVirtualStick::OnFrame() {
    if (requestUpdate)
        FollowFinger();
    if (m_StickTarget)
        m_StickTarget->SetLocalPosition(GetCenter());
}

void UIVirtualStick::SetHitRadius(float radius) {
    HitRadius = radius;
    // The box is square, so its side is twice the radius.
    if (boxCollider)
        boxCollider->size = Vector2{2 * radius, 2 * radius};
}
