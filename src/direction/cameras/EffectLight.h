#pragma once
#include "engine/Component.h"

// Beside a camera that shows the world: the weather tells how much its light and its sky do for effects.
class EffectLight : public Component {
private:
    void OnShown() override;
    Routine SetupFxParameter();
    void UpdateFxParameter(float ambientFxIntensity, float directionLightFxIntensity);
};
