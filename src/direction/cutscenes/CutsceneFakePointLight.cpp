#include "CutsceneFakePointLight.h"

#include "engine/ComponentType.h"
#include "engine/Rendering.h"

COMPONENT(CutsceneFakePointLight);

void CutsceneFakePointLight::OnFrame() {
    const Vector3 place = GetObject().Position();
    GetRenderSettings().globals.Set("_CutsceneFakePointLightPosition", Vector4{place.x, place.y, place.z, Distance});
    GetRenderSettings().globals.Set("_CutsceneFakePointLightColor", Color.Get());
}

void CutsceneFakePointLight::OnHidden() {
    GetRenderSettings().globals.Set("_CutsceneFakePointLightPosition", Vector4());
}
