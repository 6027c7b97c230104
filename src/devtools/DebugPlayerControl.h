#pragma once
#include "core/NorwendBehaviour.h"
#include "core/constants/MOTION_ID.h"

// A figure that runs where a stick is pushed, for test scenes. It is told so before every step.
class DebugPlayerControl : public NorwendBehaviour {
public:
    Setting<float> m_moveSpeed{"m_moveSpeed", 4};
    void OnMoved(Vector2 stick);  // -1 to 1 each way, as its camera sees it
    static bool _MoveUpdate(SceneObject& figure, Vector3 moveVector, float delta);

private:
    void OnFirstFrame() override;
    void OnFrame() override;
    void playAnimation(MOTION_ID motionID);
    Vector3 m_moveVector;
    bool m_isMoving = false;
};
