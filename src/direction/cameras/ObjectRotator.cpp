/*
 * Turns its object a little further each frame, by degrees per second times the length of the
 * frame.
 */
#include "ObjectRotator.h"

#include "engine/ComponentType.h"
#include "engine/Time.h"

COMPONENT(ObjectRotator);

void ObjectRotator::Set(Vector3 axis, float anglePerSeconds) {
    Axis = axis;
    AnglePerSeconds = anglePerSeconds;
}
void ObjectRotator::Set(const Quaternion& turnOfSecond) {
    const Vector3 axis(turnOfSecond.x, turnOfSecond.y, turnOfSecond.z);
    // The length is the sine of half the angle and w its cosine: 0.7071 and 0.7071 give 90
    // degrees.
    Set(axis.Normalized(), 2 * std::atan2(axis.Length(), turnOfSecond.w) * Maths::kRadiansToDegrees);
}
void ObjectRotator::OnFrame() {
    GetObject().SetLocalRotation(GetObject().LocalRotation() *
                                 Quaternion::AngleAxis(AnglePerSeconds * Time::Delta(), Axis));
}
