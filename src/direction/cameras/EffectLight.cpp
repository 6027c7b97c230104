/*
 * Hands the weather's two intensities for effects to the shaders, from the moment it is shown and
 * a weather manager is there.
 */
#include "EffectLight.h"

#include "engine/ComponentType.h"
#include "engine/Rendering.h"
#include "field/weather/WeatherManager.h"

COMPONENT(EffectLight);

using Norwend::Zoz::WeatherManager;

void EffectLight::OnShown() {
    Start(SetupFxParameter());
}

Routine EffectLight::SetupFxParameter() {
    // The manager may come later than this component, so its instance is fetched only after the
    // wait.
    co_await WeatherManager::Arrival();
    const auto weather = WeatherManager::GetInstance();
    Follow(weather->OnUpdateFxParameter, &EffectLight::UpdateFxParameter);
    // Comes after Follow, so that this listener doesn't miss the update it asks for.
    weather->ForceUpdate();
}

void EffectLight::UpdateFxParameter(float ambientFxIntensity, float directionLightFxIntensity) {
    // Both must be 0 or less: 0 and 0.5 pass unchanged, while 0 and 0 become 1 and 1.
    if (ambientFxIntensity <= 0 && directionLightFxIntensity <= 0)  // this weather says nothing of them
        ambientFxIntensity = directionLightFxIntensity = 1;
    auto& globals = GetRenderSettings().globals;
    globals.Set("_FxAmbient", ambientFxIntensity);
    globals.Set("_FxLight", directionLightFxIntensity);
}
