/*
 * Turns the sky dome about its upright axis and tints its materials by the weather. When shown, it
 * follows the skydome event and asks for an update; the colours come with that event, while the
 * frame step turns the dome on its own.
 */
#include "SkydomeController.h"

#include "engine/ComponentType.h"
#include "engine/Time.h"
#include "field/weather/WeatherManager.h"

COMPONENT(Norwend::Zoz::SkydomeController);

namespace Norwend::Zoz {

void SkydomeController::OnShown() {
    const auto weather = WeatherManager::GetInstance();
    if (!weather)
        return;
    Follow(weather->OnUpdateSkydomeParameter, &SkydomeController::OnUpdateSkydomeParameter);
    weather->ForceUpdate();
}
void SkydomeController::OnFrame() {
    Vector3 angles = GetObject().LocalAngles();
    // At the default 0.1 degrees a second a whole turn takes 3600 seconds, an hour.
    angles.y = Maths::Repeat(angles.y + skyMoveSpeed * Time::Delta(), 360);
    GetObject().SetLocalAngles(angles);
}

void SkydomeController::OnUpdateSkydomeParameter(Color baseColor, float baseIntensity, Color ambientColor,
                                                 float ambientIntensity) {
    auto* dome = GetObject().Find<MeshRenderer>();
    // The setting is read at each event, so switching it off keeps the last colours.
    if (!IsWeatherControl || !dome)
        return;
    const auto lit = [](const Color& color, float intensity) {
        return Color{color.r * intensity, color.g * intensity, color.b * intensity, 1};
    };
    for (const auto& material : dome->Materials())
        if (material) {
            material->Set("_base_color", lit(baseColor, baseIntensity));
            material->Set("_ambient_color", lit(ambientColor, ambientIntensity));
        }
}

}  // namespace Norwend::Zoz
