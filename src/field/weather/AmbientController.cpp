/*
 * Each frame it copies its ambient colour to the shared render settings and its intensity to a
 * shader global.
 */
#include "AmbientController.h"

#include "engine/ComponentType.h"
#include "engine/Rendering.h"

COMPONENT(AmbientController);

void AmbientController::OnFrame() {
    RenderSettings& settings = GetRenderSettings();
    settings.ambientLight = ambientLight;
    settings.ambientIntensity = 1;  // the shaders have their own
    settings.globals.Set("_AmbientIntensity", ambientIntensity.Get());
}
