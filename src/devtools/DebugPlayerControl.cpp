/*
 * Moves a figure by a stick, relative to the camera, and keeps it on the height of the gallery's
 * map. OnMoved stores a velocity, and OnFrame uses it up, so the stick has to report again for
 * each frame in which the figure is to go on.
 */
#include "DebugPlayerControl.h"

#include <cmath>

#include "characters/actions/MotionController.h"
#include "devtools/GalleryMap.h"
#include "engine/Camera.h"
#include "engine/CharacterController.h"
#include "engine/ComponentType.h"
#include "engine/Time.h"

COMPONENT(DebugPlayerControl);

void DebugPlayerControl::OnMoved(Vector2 stick) {
    const auto* camera = Camera::Main();
    const Vector3 ahead = camera ? camera->GetObject().Forward().Flat() : Vector3();
    m_moveVector = Quaternion::Look(ahead) * Vector3(stick.x, 0, stick.y) * m_moveSpeed;
}
void DebugPlayerControl::OnFirstFrame() {
    playAnimation(MOTION_ID::B_IDLE);
}
void DebugPlayerControl::playAnimation(MOTION_ID motionID) {
    GetObject().Require<MotionController>().RequestMotion(motionID);
}
void DebugPlayerControl::OnFrame() {
    const bool moves = _MoveUpdate(GetObject(), std::exchange(m_moveVector, {}), Time::SmoothDelta());
    // Requests a motion only when standing and running change over, so the run isn't restarted
    // each frame.
    if (std::exchange(m_isMoving, moves) != moves)
        playAnimation(moves ? MOTION_ID::B_RUN : MOTION_ID::B_IDLE);
}

bool DebugPlayerControl::_MoveUpdate(SceneObject& figure, Vector3 moveVector, float delta) {
    constexpr float kSmallest = 0.003f;
    if (moveVector.Length() <= kSmallest)
        return false;
    const Vector3 before = figure.Position();
    const auto move = [&] {
        if (auto* body = figure.Find<CharacterController>(); body && body->IsEnabled())
            body->Move(moveVector * delta);
        else
            figure.SetPosition(before + moveVector * delta);
    };
    move();
    // Who runs along the screen isn't pushed nearer or away by what he meets: he stops short of it.
    constexpr float kAlong = 0.2f, kPushed = 0.01f, kRoom = 0.2f, kLeast = 0.1f;
    const float planned = moveVector.x * delta;
    if (std::abs(moveVector.z) < kAlong && std::abs(figure.Position().z - before.z - moveVector.z * delta) > kPushed &&
        planned != 0) {
        // The share of the planned way along x that was achieved, less some room. With 0.1 planned
        // and 0.06 reached it is 0.6 - 0.2 = 0.4, so he goes again from the start with 40 percent.
        // The lower limit keeps the vector from becoming zero or turning round, as the rotation
        // below needs its direction.
        const float part = (figure.Position().x - before.x) / planned - kRoom;
        moveVector = moveVector * Maths::Clamp(part, kLeast, 1);
        figure.SetPosition(before);
        move();
    }
    Vector3 place = figure.Position();
    // The map decides the height, whatever the move did to it.
    place.y = GalleryMap::HeightAt(place.x, place.z);
    figure.SetPosition(place);
    figure.SetRotation(Quaternion::Look(moveVector.Flat()));
    return true;
}
