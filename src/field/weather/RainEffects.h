#pragma once
#include <array>

#include "engine/Maths.h"
#include "masterdata/Forward.h"
#include "world/effects/HeldEffect.h"

class Camera;

namespace NorwendData {
struct WeatherData;
}

namespace Norwend::Zoz {

// The rain around the camera: one effect over all that it sees, and four columns at its sides. None falls through a
// roof.
class RainEffects : public Tracked {
public:
    RainEffects();
    void Play(const NorwendData::WeatherData& weather);  // what it asks for; none: it stops
    void Delete();
    void OnUpdate(const NorwendData::WeatherData& weather);  // looks for roofs, now and then

private:
    struct Part {
        HeldEffect effect;
        float turn = 0;          // degrees around the camera
        bool isCovered = false;  // by a roof
    };
    void Create();
    void Show(Part& part);
    bool IsUnderRoof(Vector3 offset) const;
    void AttachRainEffectToMainCamera(Camera* camera);

    int overallEffectId_ = 0, cylinderEffectId_ = 0;
    Part overall_;
    std::array<Part, 4> cylinders_;
    bool isPaused_ = false;
    float checkInterval_ = 0;
};

}  // namespace Norwend::Zoz
