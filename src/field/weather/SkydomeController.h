#pragma once
#include "engine/Rendering.h"

namespace Norwend::Zoz {

// Turns the dome of the sky, in the colours of the weather.
class SkydomeController : public Component {
public:
    Setting<bool> IsWeatherControl{"IsWeatherControl", true};
    Setting<float> skyMoveSpeed{"_skyMoveSpeed", 0.1f};  // degrees a second

private:
    void OnShown() override;
    void OnFrame() override;
    void OnUpdateSkydomeParameter(Color baseColor, float baseIntensity, Color ambientColor, float ambientIntensity);
};

}  // namespace Norwend::Zoz
