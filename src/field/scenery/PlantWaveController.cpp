#include "PlantWaveController.h"

#include <cmath>

#include "engine/ComponentType.h"
#include "engine/Rendering.h"
#include "engine/Time.h"

COMPONENT(PlantWaveController);

void PlantWaveController::OnFrame() {
    WaveScaleCurr += WaveSpeed.Get() * Time::Delta();
    for (float* phase : {&WaveScaleCurr.x, &WaveScaleCurr.y, &WaveScaleCurr.z})
        *phase = std::remainder(*phase, 2 * Maths::kPi);
    const Vector3 sway =
        Scale(WaveScale, {std::sin(WaveScaleCurr.x), std::sin(WaveScaleCurr.y), std::sin(WaveScaleCurr.z)});
    GetRenderSettings().globals.Set("_PlantWaveOffset", Vector4{sway.x, sway.y, sway.z, 0});
}
