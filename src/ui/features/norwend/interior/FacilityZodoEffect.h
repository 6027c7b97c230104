#pragma once
#include <optional>

#include "engine/SceneObject.h"
#include "world/effects/HeldEffect.h"

// An effect that marks a place or a thing in the view of an editor. It is made when it is first shown; what is asked of
// it before it is there waits for it.
class FacilityZodoEffect : public Tracked {
public:
    static constexpr Vector3 EffectOffset{0, 0.1f, 0};

    explicit FacilityZodoEffect(int effectId) : effectId_(effectId) {}

    void Show(SceneObject& parent, float scale = 1);  // again where it is shown already: nothing changes
    void Hide();                                      // at once
    void Show(bool on, SceneObject& parent, float scale = 1) { on ? Show(parent, scale) : Hide(); }
    bool IsShown() const { return static_cast<bool>(effect_); }
    void SetEffectID(int effectId);
    void KickTrigger(int trigger);
    void Finish(int trigger);  // its ending begins with this trigger, and is seen to its end

private:
    void Place(EffectController& effect);

    int effectId_;
    float scale_ = 1;
    std::optional<int> trigger_;
    Ref<SceneObject> parent_;
    HeldEffect effect_;
};
