/*
 * Turns an object by the finger's movement while pressed. RotateReset starts a timed swing to
 * m_rotateOffset, which OnFrame carries on while no finger is down.
 */
#include "SweepGesture.h"

#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Time.h"

COMPONENT(SweepGesture);

void SweepGesture::OnFirstFrame() {
    m_RotateObject->SetLocalAngles(m_RotateObject->LocalAngles() + m_rotateOffset);
}
void SweepGesture::OnPress(bool isPressed) {
    isPressed_ = isPressed;
    // The first Turn measures from where the press began, not from an older touch.
    lastPosition_ = Interface::touchPosition;
}
void SweepGesture::OnFrame() {
    if (isPressed_)
        Turn();
    else if (isResetRotate_)
        SwingBack();
}
void SweepGesture::Turn() {
    const Vector2 moved = Interface::touchPosition - lastPosition_;
    if (moved == Vector2())
        return;
    lastPosition_ = Interface::touchPosition;
    // Only real movement cancels a swing home; a press without any just pauses it.
    isResetRotate_ = false;
    Vector3 angles = m_RotateObject->LocalAngles();
    if (m_LockRotate != ROTATELOCK::AXIS_X)
        angles.x = Maths::Repeat(angles.x + moved.y * m_moveSpeed, 360);
    // Repeat keeps the angle within a full turn: 10 - 30 = -20 becomes 340.
    if (m_LockRotate != ROTATELOCK::AXIS_Y)
        angles.y = Maths::Repeat(angles.y - moved.x * m_moveSpeed, 360);
    m_RotateObject->SetLocalAngles({angles.x, angles.y, 0});
}
void SweepGesture::RotateReset() {
    from_ = m_RotateObject->LocalAngles();
    swung_ = 0;
    isResetRotate_ = true;
}
void SweepGesture::SwingBack() {
    // The share of the way done. A time of 0 or less jumps straight home and avoids the division.
    swung_ = m_resetSpeed > 0 ? Maths::Clamp01(swung_ + Time::SmoothDelta() / m_resetSpeed) : 1;
    m_RotateObject->SetLocalAngles({Maths::LerpAngle(from_.x, m_rotateOffset->x, swung_),
                                    Maths::LerpAngle(from_.y, m_rotateOffset->y, swung_), m_rotateOffset->z});
    isResetRotate_ = swung_ < 1;
}
