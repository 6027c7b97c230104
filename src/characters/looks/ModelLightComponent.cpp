/*
 * Keeps a light and an ambient colour for characters, which updates of the weather may overwrite,
 * and late in each frame writes both into the materials of the models in its own group.
 */
#include "ModelLightComponent.h"

#include "engine/ComponentType.h"

COMPONENT(Norwend::Zoz::ModelLightComponent);

namespace Norwend::Zoz {

void ModelLightComponent::OnShown() {
    Start(FollowWeather());
}
void ModelLightComponent::OnUpdateCharacterLight(float intensity, Color light, float ambient, Color ambientLight) {
    if (!enableWeatherUpdate)
        return;
    lightIntensity = intensity;
    lightColor = light;
    ambientIntensity = ambient;
    ambientColor = ambientLight;
}

void ModelLightComponent::OnLateFrame() {
    // Alpha stays 1 whatever the intensity. By default red is 0.63 * 3.8 = 2.394, so values above
    // 1 are passed on.
    const auto shine = [](const Color& color, float intensity) {
        return Color{color.r * intensity, color.g * intensity, color.b * intensity, 1};
    };
    const Color light = shine(lightColor, lightIntensity), ambient = shine(ambientColor, ambientIntensity);
    for (const auto& control : CharaMaterialControl::CharaMaterialControlList())
        if (control && control->charaMaterialControlType.Get() == charaMaterialControlType.Get())
            for (const auto& material : control->materials()) {
                material->Set("_CharaLight", light);
                material->Set("_CharaAmbient", ambient);
            }
}

}  // namespace Norwend::Zoz
