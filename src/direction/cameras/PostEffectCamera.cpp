#include "PostEffectCamera.h"

#include "engine/Camera.h"
#include "engine/ComponentType.h"

COMPONENT(PostEffectCamera);

float PostEffectCamera::Depth() const {
    return GetObject().Get<Camera>().depth;
}

void PostEffectCamera::SetDepth(float depth) {
    GetObject().Get<Camera>().depth = depth;
}
