#pragma once
#include <array>

#include "engine/SceneObject.h"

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

// Sparks under the finger, over the interface that this stands in.
class TapEffectController : public Component {
public:
    static constexpr float kEmitSeconds = 0.1f;  // between two bursts of a finger that stays

private:
    void OnFrame() override;
    void Emit(Vector2 place);

    Template<ParticleSystem> tapEffectTemplate_{"tapEffectTemplate"};
    std::array<Ref<ParticleSystem>, 4> bursts_;  // each has time to fade
    std::size_t next_ = 0;
    float emitTime_ = 0;
};
