#include "DebugPlayerControl.h"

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
    if (std::exchange(m_isMoving, moves) != moves)
        playAnimation(moves ? MOTION_ID::B_RUN : MOTION_ID::B_IDLE);
}

bool DebugPlayerControl::_MoveUpdate(SceneObject& figure, Vector3 moveVector, float delta) {
    constexpr float kSmallest = 0.003f;
    if (moveVector.Length() <= kSmallest)
        return false;
    if (auto* body = figure.Find<CharacterController>(); body && body->IsEnabled())
        body->Move(moveVector * delta);
    else
        figure.SetPosition(figure.Position() + moveVector * delta);
    Vector3 place = figure.Position();
    place.y = GalleryMap::HeightAt(place.x, place.z);
    figure.SetPosition(place);
    figure.SetRotation(Quaternion::Look(moveVector.Flat()));
    return true;
}
