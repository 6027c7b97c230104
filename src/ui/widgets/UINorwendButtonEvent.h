#pragma once
#include "core/NorwendBehaviour.h"

class EffectController;

// The click sound and effect of a plain button.
class UINorwendButtonEvent : public NorwendBehaviour {
public:
    enum class EffectPlayPoint { Click, AllWay };
    Setting<int> SeID{"seID", 10010};
    Setting<float> seVolume{"seVolume", 1};
    Setting<EffectPlayPoint> effectPlayPoint{"effectPlayPoint"};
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
    void OnRemoved() override { DeleteEffect(); }
    void DeleteEffect();
    void OnEffect(Ref<EffectController> effect);
    bool IsEffectValid() const;
    Ref<EffectController> effect_;
};
