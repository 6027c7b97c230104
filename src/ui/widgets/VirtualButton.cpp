/*
 * Adds a checked state to a touch panel: a press turns into down and up callbacks by button type,
 * and each frame records how the finger touches.
 */
#include "VirtualButton.h"

#include "engine/ComponentType.h"

COMPONENT(VirtualButton);

void VirtualButton::OnFrame() {
    // Both are read before FollowFinger, which may change them.
    const bool wasPressed = m_bPress;
    const int finger = FingerId();
    FollowFinger();
    if (wasPressed)
        m_TouchType = IsTouch(finger) ? TouchType::Touched : TouchType::TouchNot;
    else if (m_bPress)
        m_TouchType = TouchType::TouchJust;
}

bool VirtualButton::Hits(Vector2 position) {
    const Vector3 place = GetObject().Position();
    const Rect& rect = HitRect;
    const float x = position.x - place.x - rect.x, y = position.y - place.y - rect.y;
    return IsLive() && TouchEnable && x >= 0 && x < rect.width && y >= 0 && y < rect.height;
}

void VirtualButton::ButtonPress(Vector2 /*position*/) {
    // Only a new press switches the state, not one that is still held.
    m_bPressJust = !m_bPress;
    m_bPress = true;
    m_bReleaseJust = false;
    if (m_bPressJust) {
        // A toggle goes off on its second press. m_bPress is already true here, or OnButtonUp
        // would return early.
        if (m_ButtonType == ButtonType::Toggle && m_bChecked)
            OnButtonUp();
        else if (m_ButtonType != ButtonType::Radio || !m_bChecked)
            OnButtonDown();
    }
    if (m_ButtonType != ButtonType::Toggle || m_bChecked)
        OnButtonPress();
}

void VirtualButton::OnButtonDown() {
    m_bChecked = true;
    m_OnPressCallback(*this);
}

void VirtualButton::OnButtonUp() {
    if (m_ButtonType != ButtonType::Default && !m_bPress)
        return;  // it keeps its state when the finger goes
    m_bChecked = false;
    m_OnReleaseCallback(*this);
}
