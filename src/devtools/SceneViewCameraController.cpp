#include "SceneViewCameraController.h"

#include "engine/ComponentType.h"
#include "engine/Input.h"
#include "engine/Time.h"

COMPONENT(SceneViewCameraController);

void SceneViewCameraController::OnFrame() {
    if (CameraContorlViewMode != ViewMode::GameView)
        return;
    auto& eye = GetObject();
    eye.SetPosition(eye.Position() + eye.Forward() * (Input::Axis("Mouse ScrollWheel") * wheelSpeed));
    const Vector2 now = Input::MousePosition(), way = now - std::exchange(mousePosition_, now);
    if (Input::WentDown(KeyCode::Mouse1) || Input::WentDown(KeyCode::Mouse2))
        return;  // the drag begins here
    if (Input::IsHeld(KeyCode::Mouse2))
        eye.SetPosition(eye.Position() - eye.Rotation() * Vector3(way) * (moveSpeed * Time::Delta()));
    else if (Input::IsHeld(KeyCode::Mouse1))
        eye.SetRotation(Quaternion::AngleAxis(way.x * rotateSpeed, Vector3::Up()) *
                        Quaternion::AngleAxis(-way.y * rotateSpeed, eye.Right()) * eye.Rotation());
}
