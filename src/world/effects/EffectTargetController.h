#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/OrNull.h"

class BattleObjectData;
class EffectController;

// Stretches an effect from one object of a battle to another.
class EffectTargetController : public Component {
public:
    Bound<SceneObject> aimTransform{"aimTransform", Absent};  // pushed out towards the target
    Setting<float> lengthMin{"lengthMin"}, lengthMax{"lengthMax"};
    Ref<EffectController> myEffectCtrl;

    void AttachSource(ObjectOrNull source);
    void AttachTarget(ObjectOrNull target);
    bool IsTargetsValid() const;  // both are there and alive
    bool IsMyEffectSource(const SceneObject& source) const;
    void OnDormancy();
};
