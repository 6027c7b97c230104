/*
 * Lets a character's light follow the weather once its manager exists, then asks for an update to
 * get the present values.
 */
#include "characters/looks/ModelLightComponent.h"
#include "field/weather/WeatherManager.h"

namespace Norwend::Zoz {

Routine ModelLightComponent::FollowWeather() {
    co_await WeatherManager::Arrival();
    const auto weather = WeatherManager::GetInstance();
    Follow(weather->OnUpdateCharacterLight, &ModelLightComponent::OnUpdateCharacterLight);
    weather->ForceUpdate();
}

}  // namespace Norwend::Zoz
