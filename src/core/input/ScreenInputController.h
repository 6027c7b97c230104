#pragma once
#include <array>

#include "engine/SceneObject.h"

class Camera;
class ParticleSystem;

// Hands what the pointer does to the game's InputControl, while it is shown.
class ScreenInputController : public Component {
public:
    static constexpr int TOUCH_COUNT = 2;

private:
    void OnWake() override;
    void OnShown() override;
    void OnPressAnywhere(SceneObject* object, bool pressed);
    void OnTapAnywhere(SceneObject* object);
    void OnDragAnywhere(SceneObject* object, Vector2 delta);
    void OnDragEndAnywhere(SceneObject* object);
    void OnScrollAnywhere(SceneObject* object, float delta);

    std::array<Vector2, TOUCH_COUNT> cachePosies_;  // of the last pinch
};

// Sparks under the finger.
class TapEffectController : public Component {
public:
    static constexpr float kEmitSeconds = 0.1f;  // between two bursts

private:
    void OnFrame() override;
    void Emit();

    Template<ParticleSystem> tapEffectTemplate_{"tapEffectTemplate"};
    Template<Camera> cameraTemplate_{"cameraTemplate"};
    Ref<ParticleSystem> particle_;
    Ref<Camera> targetCamera_;
    float emitTime_ = 0;
};
