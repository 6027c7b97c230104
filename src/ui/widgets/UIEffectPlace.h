#pragma once
#include "core/NorwendBehaviour.h"
#include "world/effects/HeldEffect.h"

// Where a window plays an effect: one at a time, which ends with the window.
class UIEffectPlace : public NorwendBehaviour {
public:
    void Play(int id);
    void Stop() { effect_.End(); }

private:
    void OnHidden() override { effect_.End(); }
    HeldEffect effect_;
};
