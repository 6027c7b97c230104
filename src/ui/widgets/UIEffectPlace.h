#pragma once
#include "core/NorwendBehaviour.h"
#include "world/effects/HeldEffect.h"

// Where a window plays an effect: one at a time, which ends with the window and isn't seen through the details of
// something.
class UIEffectPlace : public NorwendBehaviour {
public:
    void Play(int id);
    void Stop() { effect_.End(); }

private:
    void OnHidden() override { effect_.End(); }
    void OnFrame() override;
    void OnMade(Ref<EffectController> effect);
    HeldEffect effect_;
};
