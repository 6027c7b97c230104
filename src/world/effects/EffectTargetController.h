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
    void Detach();
    bool IsTargetsValid() const { return source_.IsValid() && target_.IsValid(); }  // both are there and alive
    bool IsMyEffectSource(const SceneObject& source) const;
    void OnDormancy();

private:
    struct TargetInfo {
        Ref<BattleObjectData> battleData{};
        Ref<SceneObject> transform{};
        bool IsValid() const;
    };
    static TargetInfo InfoOf(ObjectOrNull object);
    void OnLateFrame() override;
    void UpdateTransform();
    TargetInfo source_, target_;
    bool isAttached_ = false;
};
