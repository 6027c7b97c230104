#pragma once
#include <memory>
#include <vector>

#include "direction/events/EventSceneCommandBase.h"
#include "direction/events/ScenePath.h"
#include "world/effects/HeldEffect.h"

class SceneObject;

namespace EventScene {

class CreateEffect : public EventSceneCommandBase {
public:
    std::int32_t EffectId = 0;
    bool IsLoop = false;
    Vector3 EffectPos;
    float EffectRotY = 0, EffectScale = 1;
    const SceneObject* Light() const;  // that is there for a while; null without one

private:
    Routine InitializeCommand() override;  // loads it
    void OnEnable() override;
    void OnDisable() override;
    void Take(class ::EffectController& effect);
    std::shared_ptr<HeldEffect> effect_;
};

// Carries the oldest effect of its number that nobody has moved yet.
class MoveEffect : public EventSceneCommandBase {
public:
    std::int32_t EffectId = 0, CurveSplit = 0;
    std::vector<Vector3> MovePoints;

private:
    void OnEnable() override;
    void OnUpdate(bool isEventProcessWait) override;
    void OnDisable() override;
    void UpdatePosition(float rate);
    std::shared_ptr<HeldEffect> moveEffect;
    ScenePath path_;
};

}  // namespace EventScene
