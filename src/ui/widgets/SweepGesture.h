#pragma once
#include "core/NorwendBehaviour.h"

// Turns an object with the finger, and back home when asked.
class SweepGesture : public NorwendBehaviour {
public:
    enum class ROTATELOCK { NONE, AXIS_X, AXIS_Y };  // the axis that may not turn
    Bound<SceneObject> m_RotateObject{"m_RotateObject"};
    Setting<ROTATELOCK> m_LockRotate{"m_LockRotate", ROTATELOCK::AXIS_X};
    Setting<float> m_moveSpeed{"m_moveSpeed", 1};    // degrees a pixel
    Setting<float> m_resetSpeed{"m_resetSpeed", 1};  // seconds of the way home
    Setting<Vector3> m_rotateOffset{"m_rotateOffset", {0, 180, 0}};

    void RotateReset();
    void OnPress(bool isPressed) override;

private:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnHidden() override { isPressed_ = false; }
    void Turn();
    void SwingBack();
    bool isPressed_ = false, isResetRotate_ = false;
    Vector2 lastPosition_;
    Vector3 from_;
    float swung_ = 0;
};
