/*
 * Makes point lights flicker and hands their place, radius and colour to the materials of the
 * surfaces assigned to them. The manager drives both: Initialize gathers lights and targets and
 * sets up the lights first, and with each frame the lights are updated before the targets, so that
 * the materials get the intensity of the same frame. A separate controller writes the light and
 * ambient colours of the scene as global values when it is shown.
 */
#include "PointLights.h"

#include <cmath>

#include "engine/ComponentType.h"
#include "engine/Time.h"

COMPONENT(Norwend::PointLight);
COMPONENT(Norwend::PointLightTarget);
COMPONENT(Norwend::PointLightManager);
COMPONENT(Norwend::NorwendLightController);

namespace Norwend {

// Takes off one turn at most: 200 becomes -160.
static float WithinHalfTurn(float angle) {
    return angle > 180 ? angle - 360 : angle;
}
// The fourth part is fixed at 1, so the alpha of the colour is not passed on.
static Vector4 Lit(const ::Color& color, float intensity) {
    return {color.r * intensity, color.g * intensity, color.b * intensity, 1};
}

void PointLight::OnInitialize() {
    constexpr float kNext = 75;
    // The start is shared by all lights and moves on with each one: 0, 75, 150, then 225 wrapped
    // to -135.
    randomAngle_ = std::exchange(randomAngleStart, WithinHalfTurn(randomAngleStart + kNext));
}

void PointLight::OnUpdate() {
    randomAngle_ = WithinHalfTurn(randomAngle_ + Random * Time::Delta());
    // Brings the sine from -1..1 to 0..1, so that 90 degrees give MaxIntensity and -90 give
    // MinIntensity.
    const float height = std::sin(randomAngle_ * Maths::kDegreesToRadians) * 0.5f + 0.5f;
    intensity_ = MinIntensity + (MaxIntensity - MinIntensity) * height;
}

Vector4 PointLight::GetPosition() const {
    const Vector3 place = GetObject().Position();
    return {place.x, place.y, place.z, Radius};
}

Vector4 PointLight::GetColor() const {
    return Lit(Color, intensity_);
}

void PointLightTarget::OnInitialize(const std::vector<Ref<PointLight>>& lights) {
    lights_.clear();
    // Indices without a light are left out and the rest close up: of {7, 2} with four lights,
    // light 2 takes the first slot.
    for (const int index : PointLightIndex.Get())
        if (index >= 0 && static_cast<std::size_t>(index) < lights.size() && lights[static_cast<std::size_t>(index)])
            lights_.push_back(lights[static_cast<std::size_t>(index)]);
    materials_.clear();
    for (auto* renderer : GetObject().FindAllBelow<Renderer>(true))
        for (const auto& material : renderer->Materials())
            if (material)
                materials_.push_back(material);
}

void PointLightTarget::OnUpdate() const {
    Vector4 places[2], colors[2];
    if (lights_.size() <= std::size(places))  // more than a surface can take: none of them
        for (std::size_t i = 0; i < lights_.size(); ++i)
            if (lights_[i]) {
                places[i] = lights_[i]->GetPosition();
                colors[i] = lights_[i]->GetColor();
            }
    for (const auto& material : materials_) {
        material->Set("_PointLight1_XYZ_R", places[0]);
        material->Set("_PointLight1_RGB", colors[0]);
        material->Set("_PointLight2_XYZ_R", places[1]);
        material->Set("_PointLight2_RGB", colors[1]);
        // The third slot is the same for all targets, as it comes from the manager's static
        // values.
        material->Set("_PointLight3_XYZ_R", PointLightManager::CharaPointLight_XYZ_R);
        material->Set("_PointLight3_RGB", PointLightManager::CharaPointLight_RGB_x);
    }
}

void PointLightManager::Initialize(const SceneObject& lit) {
    const auto lights = GetObject().FindAllBelow<PointLight>(true);
    const auto targets = lit.FindAllBelow<PointLightTarget>(true);
    lights_.assign(lights.begin(), lights.end());
    targets_.assign(targets.begin(), targets.end());
    for (auto* light : lights)
        light->OnInitialize();
    for (auto* target : targets)
        target->OnInitialize(lights_);
}

void PointLightManager::OnFrame() {
    for (const auto& light : lights_)
        if (light)
            light->OnUpdate();
    for (const auto& target : targets_)
        if (target)
            target->OnUpdate();
}

void NorwendLightController::OnShown() {
    auto& values = GetRenderSettings().globals;
    values.Set("_NorwendLightColor", Lit(LightColor, LightIntensity));
    values.Set("_NorwendAmbientColor", Lit(AmbientColor, AmbientIntensity));
}

}  // namespace Norwend
