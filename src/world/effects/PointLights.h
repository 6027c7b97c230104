#pragma once
#include "engine/Rendering.h"

// Flickering lights of a part of the field, which the surfaces near them take as values.

namespace Norwend {

class PointLight : public Component {
public:
    Setting<float> Radius{"Radius", 5};
    Setting<::Color> Color{"Color"};
    Setting<float> MinIntensity{"MinIntensity", 3.2f}, MaxIntensity{"MaxIntensity", 3.3f};
    Setting<float> Random{"Random", 2000};  // degrees of the flicker a second
    Setting<int> Index{"Index", -1};

    void OnInitialize();
    void OnUpdate();
    Vector4 GetPosition() const;  // with the radius
    Vector4 GetColor() const;
    float Intensity() const { return intensity_; }

private:
    static inline float randomAngleStart = 0;  // of the next light: no two flicker together
    float randomAngle_ = 0, intensity_ = 0;
};

// Something that up to two of the lights reach.
class PointLightTarget : public Component {
public:
    Setting<std::vector<int>> PointLightIndex{"PointLightIndex"};  // places in the list of all lights

    void OnInitialize(const std::vector<Ref<PointLight>>& lights);
    void OnUpdate() const;

private:
    std::vector<Ref<PointLight>> lights_;
    std::vector<Shared<Material>> materials_;
};

// Above the lights of a block. The field initialises it when the block is there.
class PointLightManager : public Component {
public:
    static inline Vector4 CharaPointLight_RGB_x, CharaPointLight_XYZ_R;  // the light that a character carries

    void Initialize(const SceneObject& lit);  // what they reach lies below it

private:
    void OnFrame() override;
    std::vector<Ref<PointLight>> lights_;
    std::vector<Ref<PointLightTarget>> targets_;
};

// The colours in which the whole scene is lit.
class NorwendLightController : public Component {
public:
    Setting<Color> LightColor{"LightColor"}, AmbientColor{"AmbientColor"};
    Setting<float> LightIntensity{"LightIntensity", 1}, AmbientIntensity{"AmbientIntensity", 0.5f};

private:
    void OnShown() override;
};

}  // namespace Norwend
