#pragma once
#include "characters/parts/CharaMaterialControl.h"

namespace Norwend::Zoz {

// The light on characters, which is brighter than that on the world around them: it falls on all models of one group,
// and is that of the weather.
class ModelLightComponent : public NorwendBehaviour {
public:
    Setting<CharaMaterialControlType> charaMaterialControlType{"charaMaterialControlType"};
    Setting<bool> enableWeatherUpdate{"enableWeatherUpdate", true};
    Setting<Color> lightColor{"lightColor", Color{0.63f, 0.63f, 0.62f, 1}},
        ambientColor{"ambientColor", Color{0.1f, 0.12f, 0.12f, 1}};
    Setting<float> lightIntensity{"lightIntensity", 3.8f}, ambientIntensity{"ambientIntensity", 1};

private:
    void OnShown() override;
    Routine FollowWeather();
    void OnLateFrame() override;
    void OnUpdateCharacterLight(float intensity, Color light, float ambient, Color ambientLight);
};

}  // namespace Norwend::Zoz
