/*
 * Ties a control to one finger at a time. FollowFinger keeps the finger that holds the control, or
 * looks for a new touch that begins on it, and ends in ButtonPress or ButtonRelease. The derived
 * control sets m_bPress in its ButtonPress; that flag decides which of the two searches runs next.
 */
#include "TouchPanel.h"

#include "engine/Camera.h"
#include "engine/ComponentType.h"
#include "engine/Scene.h"

COMPONENT(TouchPanel);

void TouchPanel::SetCurrentLayer(int layer) {
    if (!s_isLocked)
        s_currentLayer = layer;
}

void TouchPanel::OnFirstFrame() {
    m_Camera = Camera::Main();
    for (auto* camera : GetScene().FindAll<Camera>())
        if (camera->GetObject().name == m_CameraName.Get())
            m_Camera = camera;
}

void TouchPanel::OnHidden() {
    m_bPress = m_bPressJust = m_bReleaseJust = false;
    m_FingerId = -1;
}

Vector2 TouchPanel::GetScreenTouchPos(Vector2 pos) const {
    return m_Camera ? Vector2(m_Camera->ScreenToWorldPoint({pos.x, pos.y, 0})) : pos;
}

void TouchPanel::FollowFinger() {
    if (!m_bEnableInput)
        return;
    // A held finger is let go when it leaves the control or when the current layer changes, since
    // IsTouch checks the layer too.
    const Touch* finger = nullptr;
    if (m_bPress) {
        if (IsTouch(m_FingerId) && Hits(GetScreenTouchPos(Input::FindTouch(m_FingerId)->position)))
            finger = Input::FindTouch(m_FingerId);
    } else {
        for (const Touch& touch : Input::Touches())
            if (touch.phase == TouchPhase::Began && Hits(GetScreenTouchPos(touch.position))) {
                finger = &touch;
                break;
            }
    }
    m_FingerId = finger ? finger->finger : -1;
    if (finger)
        ButtonPress(GetScreenTouchPos(finger->position));
    else
        ButtonRelease();
}

void TouchPanel::ButtonRelease() {
    // Taken before m_bPress is cleared, so it is true for one call only: the next one finds
    // m_bPress false.
    m_bReleaseJust = m_bPress;
    m_bPress = m_bPressJust = false;
    if (m_bReleaseJust)
        OnButtonUp();
    OnButtonRelease();
}
