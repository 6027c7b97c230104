/*
 * Gives a button a click sound and one effect, played either per click or for as long as the
 * button is visible.
 */
#pragma once
#include "core/NorwendBehaviour.h"
#include "world/effects/HeldEffect.h"

// The click sound and effect of a plain button.
class UINorwendButtonEvent : public NorwendBehaviour {
public:
    enum class EffectPlayPoint { Click, AllWay };
    Setting<int> SeID{"seID", 10010};
    Setting<float> seVolume{"seVolume", 1};
    Setting<EffectPlayPoint> effectPlayPoint{"effectPlayPoint"};
    // 0 stands for no effect.
    Setting<int> effectID{"effectID"};
    Setting<Vector3> effectPosition{"effectPosition"};

    void ChangeSe(int seId) { SeID = seId; }
    void SetEffect(int effectId, EffectPlayPoint point);
    void PlaySE() const;
    void PlayEffect(bool loop);
    void OnClick() override;

private:
    void OnShown() override;
    void OnHidden() override;
    void OnEffect(Ref<EffectController> effect);
    // Kept for reuse after the first play; empty until OnEffect has delivered one.
    HeldEffect effect_;
};
